import { useEffect, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import Animated from 'react-native-reanimated'
import { Text } from '@/components/Text'
import { type Clip, usePlayback } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import { setScrollingIntroShown } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { SwipeUpPicture } from './SwipeUpPicture'

const SHOWN_FOR = 3000
const FADE = 300

/** Tells a new viewer, once, that there is more below; not before there is something to see. */
export function ScrollingInto({ clip }: { clip: Clip }) {
  const wasShown = useAppSelector((state) => state.persistedLocalData.scrollingIntroShown)
  const hasPicture = usePlayback(clip, ({ hasFrame }) => hasFrame)
  const [isDue, setIsDue] = useState(false)
  if (hasPicture && !isDue) setIsDue(true)
  return isDue && !wasShown ? <SwipeUpHint /> : null
}

function SwipeUpHint() {
  const { t } = useTranslation()
  const [isLeaving, setIsLeaving] = useState(false)

  useEffect(() => {
    const timer = setTimeout(
      () => (isLeaving ? store.dispatch(setScrollingIntroShown(true)) : setIsLeaving(true)),
      isLeaving ? FADE : SHOWN_FOR,
    )
    return () => clearTimeout(timer)
  }, [isLeaving])

  return (
    <Animated.View
      style={[
        styles.overlay,
        { opacity: isLeaving ? 0 : 1, transitionProperty: 'opacity', transitionDuration: FADE },
      ]}
    >
      <Pressable testID="swipe-up-hint" style={styles.room} onPress={() => setIsLeaving(true)}>
        <SwipeUpPicture />
        <Text size="xl" textAlign="center" selectable={false}>
          {t('playlist:swipe_up_for_more_videos')}
        </Text>
      </Pressable>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, backgroundColor: '#00000099' },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
})
