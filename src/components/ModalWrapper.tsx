import { type ReactNode, useRef } from 'react'
import { type ColorValue, Pressable, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { SCREEN_PADDING } from '@/state/appConstants'
import { Box } from './Box'
import { CloseIcon } from './CloseIcon'
import { Text } from './Text'
import { useModalFocus } from './useModalFocus'
import { useIsLandscape } from './window'

type ModalWrapperProps = {
  children?: ReactNode
  title?: string
  paddingHorizontal?: number
  onClose: () => void
  backgroundColor?: ColorValue
  /** Shows the content as a card in the middle of the screen. A press outside of the card closes the modal. */
  centered?: boolean
}

/** The frame of routes that open as full-screen modals. */
export function ModalWrapper({
  children,
  title,
  paddingHorizontal = SCREEN_PADDING,
  onClose,
  backgroundColor = 'transparent',
  centered = false,
}: ModalWrapperProps) {
  const insets = useSafeAreaInsets()
  const isLandscape = useIsLandscape()
  const frame = useRef<View>(null)
  useModalFocus(frame, { isActive: true, onEscape: onClose })

  if (centered) {
    return (
      <View ref={frame} role="dialog" aria-modal style={[styles.centered, { backgroundColor }]}>
        <Pressable style={StyleSheet.absoluteFill} onPress={onClose} tabIndex={-1} aria-hidden />
        <Box>
          {children}
          <CloseIcon top={15} right={30} onPress={onClose} />
        </Box>
      </View>
    )
  }
  const paddingTop = isLandscape ? 0 : insets.top + 10
  return (
    <View
      ref={frame}
      role="dialog"
      aria-modal
      style={[styles.frame, { backgroundColor, paddingTop, paddingHorizontal }]}
    >
      <ModalWrapperCloseIcon onClose={onClose} title={title} />
      {children}
    </View>
  )
}

export function ModalWrapperCloseIcon({ onClose, title }: Pick<ModalWrapperProps, 'onClose' | 'title'>) {
  const position = useIsLandscape() ? { right: 30, top: 15 } : { right: 16, top: -3 }
  return (
    <Box alignItems="center" justifyContent="center" paddingBottom={SCREEN_PADDING} zIndex={5}>
      {title ? (
        <Text size="lg" weight="semibold" role="heading">
          {title}
        </Text>
      ) : null}
      <CloseIcon {...position} onPress={onClose} />
    </Box>
  )
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  centered: { flex: 1, justifyContent: 'center' },
})
