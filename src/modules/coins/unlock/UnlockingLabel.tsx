import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { useAppSelector } from '@/state/hooks'
import type { RootState } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'

const BAR_WIDTH = 40

export const selectEpisodeBeingUnlocked = (state: RootState) => state.playlist.episodeIdBeingUnlocked

/** A label on top of an episode while it is being unlocked. */
export function UnlockingLabel({ episodeId }: { episodeId: number }) {
  const { t } = useTranslation()
  const { bottom } = useSafeAreaInsets()
  const isShown = useAppSelector(selectEpisodeBeingUnlocked) === episodeId
  const [width, setWidth] = useState(0)
  if (!isShown) return null

  return (
    <View pointerEvents="none" style={[styles.row, { bottom: bottom + 70 }]}>
      <View
        role="status"
        style={styles.box}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      >
        <Text size="xl">{t('playlist:unlocking')}</Text>
        {width > 0 && (
          <Animated.View
            style={[
              styles.bar,
              {
                animationName: { to: { transform: [{ translateX: width + BAR_WIDTH }] } },
                animationDuration: 1000,
                animationIterationCount: 'infinite',
                animationTimingFunction: 'linear',
              },
            ]}
          />
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  box: {
    overflow: 'hidden',
    borderRadius: 10,
    paddingVertical: 10,
    paddingHorizontal: 20,
    backgroundColor: colors.dark.background,
  },
  bar: {
    position: 'absolute',
    left: -BAR_WIDTH,
    bottom: 0,
    width: BAR_WIDTH,
    height: 2,
    borderRadius: 5,
    backgroundColor: colors.dark.white,
  },
})
