/** Phones widen the touch area of a pressable by its `hitSlop`. */
export const TouchArea = (_: { hitSlop?: unknown }) => null
