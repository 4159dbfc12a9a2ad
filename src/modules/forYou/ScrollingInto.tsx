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

const SHOWN_FOR = 3000
const FADE = 300
/** In ms: until then a browser may take the touch that ended the hint for a tap on what lies below. */
const LONGEST_TAP = 500

export const endSwipeUpHint = () => void store.dispatch(setScrollingIntroShown(true))

/**
 * Tells a new viewer, once, that there is more below; not before there is something to see. It lies on the page, which
 * turns under it: any touch ends it, and a swipe does what it asks for.
 */
export function ScrollingInto({ clip, isCurrent }: { clip: Clip; isCurrent: boolean }) {
  const wasShown = useAppSelector((state) => state.persistedLocalData.scrollingIntroShown)
  const hasPicture = usePlayback(clip, ({ hasFrame }) => hasFrame)
  const [isShown, setIsShown] = useState(false)
  if (isCurrent && hasPicture && !wasShown && !isShown) setIsShown(true)
  return isShown && <SwipeUpHint isLeaving={wasShown} onGone={() => setIsShown(false)} />
}

function SwipeUpHint({ isLeaving, onGone }: { isLeaving: boolean; onGone: () => void }) {
  const { t } = useTranslation()
  const finish = useEffectEvent(isLeaving ? onGone : endSwipeUpHint)
  useEffect(() => {
    const timer = setTimeout(() => finish(), isLeaving ? LONGEST_TAP : SHOWN_FOR)
    return () => clearTimeout(timer)
  }, [isLeaving])

  return (
    <Animated.View
      style={[
        styles.overlay,
        { opacity: isLeaving ? 0 : 1, transitionProperty: 'opacity', transitionDuration: FADE },
      ]}
    >
      <Pressable testID="swipe-up-hint" style={styles.room} onPress={endSwipeUpHint}>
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
