import type { RefObject } from 'react'
import type { View } from 'react-native'

type ModalFocus = { isActive: boolean; onEscape: () => void }

/** Phones have no such focus: their screen readers go by `accessibilityViewIsModal` and `CoverableContent`. */
export function useModalFocus(_frame: RefObject<View | null>, _options: ModalFocus) {}
