import { calculateNumberOfTabs, getActiveTabIndex, getRowsOfTab, getTabTitle } from './tabs'

it.each([
  { first: 0, last: 60, titles: ['0 - 24', '25 - 49', '50 - 60'] },
  { first: 1, last: 60, titles: ['1 - 25', '26 - 50', '51 - 60'] },
  { first: 0, last: 25, titles: ['0 - 24', '25'] },
  { first: 1, last: 25, titles: ['1 - 25'] },
  { first: -1, last: 0, titles: [] },
])('divides episodes $first to $last into the tabs $titles', ({ first, last, titles }) => {
  const tabs = Array.from({ length: calculateNumberOfTabs(first, last) }, (_, tab) => tab)
  expect(tabs.map((tab) => getTabTitle(tab, first, last))).toEqual(titles)
  for (const tab of tabs) {
    const episodes = getRowsOfTab(tab, first, last).flat()
    const shown = episodes.filter((episode) => episode !== -1)
    expect(shown.map((episode) => getActiveTabIndex(episode, first))).toEqual(shown.map(() => tab))
  }
})

it('fills up the last row', () => {
  expect(getRowsOfTab(2, 0, 60)).toEqual([
    [50, 51, 52, 53, 54],
    [55, 56, 57, 58, 59],
    [60, -1, -1, -1, -1],
  ])
})
