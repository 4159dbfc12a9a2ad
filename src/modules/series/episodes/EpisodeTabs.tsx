import { useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native'
import { Box } from '@/components/Box'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { useAppSelector } from '@/state/hooks'
import { RenderTabBar } from './RenderTabBar'
import { TabEpisodesList } from './TabEpisodesList'
import { calculateNumberOfTabs, getActiveTabIndex, getTabTitle } from './tabs'

interface EpisodeTabsProps {
  seriesId: number
  firstEpisodeNumber: number
  numberOfEpisodes: number
  episodes: PlaylistEpisode[]
  navigateToEpisode: (episodeNumber: number) => void
}

/** Shows the episode numbers in tabs, and opens the tab that contains the current episode. */
export function EpisodeTabs(props: EpisodeTabsProps) {
  const { seriesId, firstEpisodeNumber, numberOfEpisodes } = props
  // Until the list has been measured, it is assumed to be as wide as the window, which is right in portrait.
  const [width, setWidth] = useState(useWindowDimensions().width)
  const pages = useRef<ScrollView>(null)
  const currentEpisodeNumber = useAppSelector(
    (state) => state.playlist.currentEpisodeForSieries[seriesId]?.number ?? -1,
  )
  const tabs = Array.from(
    { length: calculateNumberOfTabs(firstEpisodeNumber, numberOfEpisodes) },
    (_, index) => getTabTitle(index, firstEpisodeNumber, numberOfEpisodes),
  )
  const currentTab = Math.max(getActiveTabIndex(currentEpisodeNumber, firstEpisodeNumber), 0)
  const [activeTab, setActiveTab] = useState(currentTab)
  const [firstOffset] = useState({ x: currentTab * width, y: 0 })

  function open(index: number) {
    setActiveTab(index)
    pages.current?.scrollTo({ x: index * width, animated: false })
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: a rotation changes the width, but not the tab
  useLayoutEffect(() => open(activeTab), [width])
  // biome-ignore lint/correctness/useExhaustiveDependencies: opens the tab of an episode that has just started
  useLayoutEffect(() => open(currentTab), [currentTab])

  return (
    <>
      <RenderTabBar tabs={tabs} activeTab={activeTab} onOpen={open} />
      <ScrollView
        ref={pages}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        contentOffset={firstOffset}
        scrollEventThrottle={16}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onScroll={({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
          // Ignore scroll positions between a change of the width and `onLayout`: they would point to a different tab.
          if (Math.abs(layoutMeasurement.width - width) < 1) setActiveTab(Math.round(contentOffset.x / width))
        }}
        style={styles.pages}
      >
        {tabs.map((title, index) => (
          <Box key={title} width={width} paddingHorizontal={16}>
            {Math.abs(index - activeTab) <= 1 && <TabEpisodesList {...props} tabIndex={index} />}
          </Box>
        ))}
      </ScrollView>
    </>
  )
}

const styles = StyleSheet.create({
  // The negative margin cancels the horizontal padding of the bottom sheet.
  pages: { flex: 1, marginTop: 15, marginHorizontal: -16 },
})
