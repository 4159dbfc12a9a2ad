/** A phone is held upright when a series opens. */
export const useIsShapeAwaited = (_hasMovie: boolean) => false
