import { type ReactNode, useEffect, useRef, useState } from 'react'
import {
  type DimensionValue,
  Pressable,
  type StyleProp,
  StyleSheet,
  type View,
  type ViewStyle,
} from 'react-native'
import { GestureDetector } from 'react-native-gesture-handler'
import Animated from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { SCREEN_PADDING } from '@/state/appConstants'
import { CloseIcon } from './CloseIcon'
import { colors } from './colors'
import { TouchShield } from './TouchShield'
import { useModalFocus } from './useModalFocus'
import { OVER_DRAG, useSheetMotion } from './useSheetMotion'
import { useIsLandscape, useSidePadding } from './window'

export type BottomSheetProps = {
  children?: ReactNode
  /** Changing to true closes the sheet, changing to false opens it. */
  hidden?: boolean
  /** Called when the sheet has slid in. */
  afterOpen?: () => void
  /** Called before the sheet closes, except after a drag. Returning true keeps it open. */
  beforeClose?: () => boolean | undefined
  /** Called when the sheet has slid out, but not when it is unmounted. */
  afterClose?: () => void
  disableGesture?: boolean
  noBackdrop?: boolean
  /** Hides the close icon. */
  shouldNotGoBack?: boolean
  /** For example the height of the keyboard. */
  additionalBottomPadding?: number
  /** Width of the panel in landscape, where it is at the right edge. */
  width?: DimensionValue
  containerStyle?: StyleProp<ViewStyle>
}

/** A panel that slides up over its parent and can be dragged down to close. */
export function BottomSheet({ hidden = false, ...props }: BottomSheetProps) {
  /** The React key of the open sheet. A new key at each opening resets its state. 0 while the sheet is closed. */
  const [opening, setOpening] = useState(hidden ? 0 : 1)
  const count = useRef(1)
  const open = () => setOpening(++count.current)

  const wasHidden = useRef(hidden)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change of `hidden` opens the sheet
  useEffect(() => {
    if (wasHidden.current && !hidden && opening === 0) open()
    wasHidden.current = hidden
  }, [hidden])

  return (
    <>
      {opening !== 0 && (
        <OpenSheet
          key={opening}
          {...props}
          hidden={hidden}
          onClosed={(shouldReopen) => (shouldReopen ? open() : setOpening(0))}
        />
      )}
      <TouchShield key={`${opening} ${hidden}`} />
    </>
  )
}

type OpenSheetProps = BottomSheetProps & { onClosed: (shouldReopen: boolean) => void }

function OpenSheet({
  children,
  hidden,
  afterOpen,
  beforeClose,
  afterClose,
  disableGesture = false,
  noBackdrop = false,
  shouldNotGoBack = false,
  additionalBottomPadding = 0,
  width = '50%',
  containerStyle,
  onClosed,
}: OpenSheetProps) {
  const insets = useSafeAreaInsets()
  const panel = useRef<View>(null)
  const isLandscape = useIsLandscape()
  const sidePadding = useSidePadding(isLandscape ? 0.5 : 1)
  // In landscape the camera cutout of an iPhone can overlap the panel.
  const rightInset = isLandscape ? insets.right : 0
  // The panel extends `OVER_DRAG` points below the screen, so its bottom padding must be at least that high. The style
  // below already adds 10 points.
  const bottomInset = Math.max(insets.bottom, OVER_DRAG - 10)
  const state = useRef<'open' | 'closing' | 'closed'>('open')

  function end(shouldReopen = false) {
    if (state.current === 'closed') return
    state.current = 'closed'
    afterClose?.()
    onClosed(shouldReopen)
  }

  function close() {
    if (state.current !== 'open' || beforeClose?.()) return
    state.current = 'closing'
    motion.slideOut()
  }

  const motion = useSheetMotion({
    isLandscape,
    disableGesture,
    onOpened: () => afterOpen?.(),
    onReleased: () => hidden && close(),
    onGone: () => end(),
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change of `hidden` closes the sheet
  useEffect(() => {
    // While the viewer drags the panel, don't close it. The end of the drag closes it or calls `onReleased`.
    if (hidden && !motion.isPulled()) close()
    if (!hidden && state.current === 'closing') end(true)
  }, [hidden])

  useModalFocus(panel, { isActive: !noBackdrop, onEscape: close })

  return (
    <>
      {!noBackdrop && (
        <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, motion.backdropStyle]}>
          <Pressable style={styles.fill} onPress={close} tabIndex={-1} aria-hidden />
        </Animated.View>
      )}
      <GestureDetector gesture={motion.gesture} touchAction="pan-x">
        <Animated.View
          ref={panel}
          role={noBackdrop ? 'region' : 'dialog'}
          aria-modal={!noBackdrop || undefined}
          accessibilityViewIsModal={!noBackdrop}
          onAccessibilityEscape={noBackdrop && shouldNotGoBack ? undefined : close}
          onLayout={motion.onLayout}
          style={[
            styles.panel,
            isLandscape ? [styles.sideways, { width }] : styles.upright,
            { paddingLeft: sidePadding, paddingRight: Math.max(sidePadding, rightInset) },
            !isLandscape && {
              paddingBottom: 10 + bottomInset + SCREEN_PADDING + additionalBottomPadding,
            },
            containerStyle,
            motion.panelStyle,
          ]}
        >
          {children}
          {!shouldNotGoBack && <CloseIcon top={15} right={Math.max(15, rightInset)} onPress={close} />}
        </Animated.View>
      </GestureDetector>
    </>
  )
}

const styles = StyleSheet.create({
  backdrop: { backgroundColor: colors.dark.black },
  fill: { flex: 1 },
  panel: {
    position: 'absolute',
    right: 0,
    padding: SCREEN_PADDING,
    backgroundColor: colors.dark.background,
  },
  upright: { left: 0, bottom: -OVER_DRAG, borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  sideways: { top: 0, bottom: 0, borderTopLeftRadius: 16, borderBottomLeftRadius: 16 },
})
