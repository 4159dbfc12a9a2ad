import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import Animated from 'react-native-reanimated'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'

/** The number of characters that a long summary shows before it is expanded. */
export const SUMMARY_CUTOFF = 80
const ANIMATION_MS = 200

interface ExpandableSummaryProps {
  title: string
  summary: string
  isExpanded: boolean
  onToggle: () => void
  onPlay: () => void
}

export function ExpandableSummary({ title, summary, isExpanded, onToggle, onPlay }: ExpandableSummaryProps) {
  const { t } = useTranslation()
  const { height } = useWindowDimensions()
  const [heights, setHeights] = useState<{ short?: number; full?: number }>({})

  if (summary.length < SUMMARY_CUTOFF) {
    return (
      <View style={styles.still}>
        <Text fontSize={14} weight="semibold" selectable={false}>
          {title}
        </Text>
        <Text size="xs" selectable={false}>
          {summary}
        </Text>
      </View>
    )
  }

  // Both texts begin with the same words, so neither fades: the new one appears immediately, and the old one is hidden
  // at the end of the animation.
  const swap = (isShown: boolean) => ({
    opacity: isShown ? 1 : 0,
    transitionProperty: 'opacity' as const,
    transitionDuration: 1,
    transitionDelay: isShown ? 0 : ANIMATION_MS,
  })
  // An absolutely positioned text gives its container no height, so wait until the short text has been measured.
  const shortLayer = heights.short !== undefined && styles.layer
  const measure = (name: keyof typeof heights) => ({
    onLayout: ({ nativeEvent }: { nativeEvent: { layout: { height: number } } }) =>
      // In browsers, elements have height 0 while another screen hides this one. Ignore that.
      nativeEvent.layout.height > 0 && setHeights((last) => ({ ...last, [name]: nativeEvent.layout.height })),
  })

  return (
    <ScrollView
      style={{ maxHeight: height / 2, flexGrow: 0 }}
      scrollEnabled={isExpanded}
      nestedScrollEnabled
      showsVerticalScrollIndicator={false}
    >
      {/* A touch beside the title also expands the summary. Screen readers and keyboards only use the button below. */}
      <Pressable onPress={onToggle} accessible={false} tabIndex={-1}>
        <Text fontSize={14} weight="bold" alignSelf="flex-start" selectable={false} onPress={onPlay}>
          {title}
        </Text>
        <Pressable onPress={onToggle} role="button" aria-expanded={isExpanded} testID="summary">
          <Animated.View
            style={{
              overflow: 'hidden',
              height: isExpanded ? heights.full : heights.short,
              transitionProperty: 'height',
              transitionDuration: ANIMATION_MS,
            }}
          >
            <Animated.View
              style={[styles.layer, swap(isExpanded)]}
              aria-hidden={!isExpanded}
              {...measure('full')}
            >
              <Text size="xs" selectable={false}>
                {summary}
              </Text>
              <Text size="xs" weight="semibold" textAlign="right" selectable={false}>
                {t('summary:read_less')}
              </Text>
            </Animated.View>
            <Animated.View
              style={[shortLayer, swap(!isExpanded)]}
              aria-hidden={isExpanded}
              {...measure('short')}
            >
              <Text size="xs" selectable={false}>
                {summary.slice(0, SUMMARY_CUTOFF)}{' '}
                <Text size="xs" weight="semibold">
                  {t('summary:read_more')}
                </Text>
              </Text>
            </Animated.View>
          </Animated.View>
        </Pressable>
      </Pressable>
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  still: { pointerEvents: 'none' },
  layer: { position: 'absolute', top: 0, left: 0, right: 0 },
})
