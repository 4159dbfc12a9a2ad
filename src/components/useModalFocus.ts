import type { RefObject } from 'react'
import type { View } from 'react-native'

type ModalFocus = { isActive: boolean; onEscape: () => void }

/** Does nothing on phones, where `accessibilityViewIsModal` and `CoverableContent` keep screen readers in a modal. */
export function useModalFocus(_frame: RefObject<View | null>, _options: ModalFocus) {}
