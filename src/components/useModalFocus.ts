import type { RefObject } from 'react'
import type { View } from 'react-native'

type ModalFocus = { isActive: boolean; onEscape: () => void }

/** Phones keep the focus of their screen readers by themselves. */
export function useModalFocus(_frame: RefObject<View | null>, _options: ModalFocus) {}
