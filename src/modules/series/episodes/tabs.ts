const EPISODES_PER_TAB = 25

/** `firstEpisodeNumber` is 0 if there is a trailer. `numberOfEpisodes` is the number of the last episode. */
export const calculateNumberOfTabs = (firstEpisodeNumber: number, numberOfEpisodes: number) =>
  numberOfEpisodes === 0 ? 0 : Math.ceil((numberOfEpisodes - firstEpisodeNumber + 1) / EPISODES_PER_TAB)

export const getFirstEpisodeOfTab = (tabIndex: number, firstEpisodeNumber: number) =>
  EPISODES_PER_TAB * tabIndex + firstEpisodeNumber

export const getLastEpisodeOfTab = (tabIndex: number, firstEpisodeNumber: number, numberOfEpisodes: number) =>
  Math.min(getFirstEpisodeOfTab(tabIndex + 1, firstEpisodeNumber) - 1, numberOfEpisodes)

export const getActiveTabIndex = (currentEpisodeNumber: number, firstEpisodeNumber: number) =>
  Math.floor((currentEpisodeNumber - firstEpisodeNumber) / EPISODES_PER_TAB)

/** Returns the episode numbers in rows of five. The last row is filled up with -1. */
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
