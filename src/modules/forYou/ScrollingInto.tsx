import { useEffect, useEffectEvent, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import Animated from 'react-native-reanimated'
import { Text } from '@/components/Text'
import { type Clip, usePlayback } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import { setScrollingIntroShown } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { SwipeUpPicture } from './SwipeUpPicture'

const VISIBLE_MS = 3000
const FADE_MS = 300
/** Browsers can send a click this long after a touch. The faded hint stays on top until then, to catch that click. */
const CLICK_DELAY_MS = 500

export const endSwipeUpHint = () => void store.dispatch(setScrollingIntroShown(true))

/**
 * Shows new viewers, only once, that they can swipe to the next clip. The hint appears when the first clip is visible.
 * Any touch closes the hint, and a swipe also opens the next clip.
 */
export function ScrollingInto({ clip, isCurrent }: { clip: Clip; isCurrent: boolean }) {
  const wasShown = useAppSelector((state) => state.persistedLocalData.scrollingIntroShown)
  const isClipVisible = usePlayback(clip, ({ hasFrame }) => hasFrame)
  const [isShown, setIsShown] = useState(false)
  if (isCurrent && isClipVisible && !wasShown && !isShown) setIsShown(true)
  return isShown && <SwipeUpHint isClosing={wasShown} onClosed={() => setIsShown(false)} />
}

function SwipeUpHint({ isClosing, onClosed }: { isClosing: boolean; onClosed: () => void }) {
  const { t } = useTranslation()
  const finish = useEffectEvent(isClosing ? onClosed : endSwipeUpHint)
  useEffect(() => {
    const timer = setTimeout(() => finish(), isClosing ? CLICK_DELAY_MS : VISIBLE_MS)
    return () => clearTimeout(timer)
  }, [isClosing])

  return (
    <Animated.View
      style={[
        styles.overlay,
        { opacity: isClosing ? 0 : 1, transitionProperty: 'opacity', transitionDuration: FADE_MS },
      ]}
    >
      <Pressable testID="swipe-up-hint" style={styles.content} onPress={endSwipeUpHint}>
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
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
})
