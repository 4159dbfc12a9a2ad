/** Episodes on one tab. */
const TAB_SIZE = 25

/** The first number is 0 when a trailer leads; the number of episodes is that of the last one. */
export const calculateNumberOfTabs = (firstEpisodeNumber: number, numberOfEpisodes: number) =>
  numberOfEpisodes === 0 ? 0 : Math.ceil((numberOfEpisodes - firstEpisodeNumber + 1) / TAB_SIZE)

export const getFirstEpisodeOfTab = (tabIndex: number, firstEpisodeNumber: number) =>
  TAB_SIZE * tabIndex + firstEpisodeNumber

export const getLastEpisodeOfTab = (tabIndex: number, firstEpisodeNumber: number, numberOfEpisodes: number) =>
  Math.min(getFirstEpisodeOfTab(tabIndex + 1, firstEpisodeNumber) - 1, numberOfEpisodes)

export const getActiveTabIndex = (currentEpisodeNumber: number, firstEpisodeNumber: number) =>
  Math.floor((currentEpisodeNumber - firstEpisodeNumber) / TAB_SIZE)

/** The episodes of a tab in rows of five; -1 fills the last row up. */
export function getRowsOfTab(tabIndex: number, firstEpisodeNumber: number, numberOfEpisodes: number) {
  const first = getFirstEpisodeOfTab(tabIndex, firstEpisodeNumber)
  const last = getLastEpisodeOfTab(tabIndex, firstEpisodeNumber, numberOfEpisodes)
  const rowCount = Math.ceil((last - first + 1) / 5)
  return Array.from({ length: rowCount }, (_, row) =>
    Array.from({ length: 5 }, (_, cell) => {
      const number = first + row * 5 + cell
      return number <= last ? number : -1
    }),
  )
}

export function getTabTitle(tabIndex: number, firstEpisodeNumber: number, numberOfEpisodes: number) {
  const first = getFirstEpisodeOfTab(tabIndex, firstEpisodeNumber)
  const last = getLastEpisodeOfTab(tabIndex, firstEpisodeNumber, numberOfEpisodes)
  return first === last ? String(first) : `${first} - ${last}`
}
