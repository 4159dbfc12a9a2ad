import { StyleSheet } from 'react-native'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'
import { Box } from '@/components/Box'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import type { Pull } from '../home/pull'

export interface PullIndicatorProps extends Pick<Pull, 'negativeScrollY' | 'refetchOnRelease'> {
  /** Distance in points that refreshes the list. */
  threshold: number
  isRefetching: boolean
}

/**
 * Shows "Pull to refresh" above the list. The text moves down with the pull until it has gone far enough, and stays
 * there until the refresh has finished.
 */
export function PullIndicator({
  negativeScrollY,
  refetchOnRelease,
  threshold,
  isRefetching,
}: PullIndicatorProps) {
  const { t } = useTranslation()
  const style = useAnimatedStyle(() => {
    const pulled = refetchOnRelease.value
      ? threshold
      : Math.min(Math.max(negativeScrollY.value, 0), threshold)
    return { opacity: pulled / threshold, transform: [{ translateY: pulled }] }
  })

  return (
    <Animated.View style={[styles.overlay, style]}>
      <Text textAlign="center">{t('ui:pull_to_refresh')}</Text>
      {isRefetching && (
        <Box position="absolute" top={35} alignSelf="center">
          <LoadingSpinner size="small" />
        </Box>
      )}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  overlay: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' },
})
