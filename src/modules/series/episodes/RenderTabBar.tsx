import { useCallback, useEffect, useRef } from 'react'
import { ScrollView } from 'react-native'
import { colors } from '@/components/colors'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'

interface RenderTabBarProps {
  tabs: string[]
  activeTab: number
  onOpen: (index: number) => void
}

export function RenderTabBar({ tabs, activeTab, onOpen }: RenderTabBarProps) {
  const bar = useRef<ScrollView>(null)
  const offsets = useRef<number[]>([])
  const showTab = useCallback((index: number) => {
    bar.current?.scrollTo({ x: (offsets.current[index] ?? 0) - 60 })
  }, [])
  useEffect(() => showTab(activeTab), [activeTab, showTab])

  return (
    <ScrollView
      ref={bar}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={{ height: 40, flexGrow: 0, flexShrink: 0 }}
    >
      {tabs.map((title, index) => (
        <PressableOpacity
          key={title}
          role="tab"
          aria-selected={index === activeTab}
          hitSlop={0}
          onPress={() => onOpen(index)}
          onLayout={({ nativeEvent }) => {
            offsets.current[index] = nativeEvent.layout.x
            // When the list opens, the positions of the tabs aren't known before this event.
            if (index === activeTab) showTab(index)
          }}
          style={{
            height: 40,
            paddingHorizontal: 12,
            justifyContent: 'center',
            borderBottomWidth: 2,
            borderBottomColor: index === activeTab ? colors.dark.accent.pink : 'transparent',
          }}
        >
          <Text weight={index === activeTab ? 'semibold' : 'normal'}>{title}</Text>
        </PressableOpacity>
      ))}
    </ScrollView>
  )
}
