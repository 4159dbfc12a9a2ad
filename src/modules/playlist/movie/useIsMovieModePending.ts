/** Phones always open a series in portrait, so the player doesn't wait. */
export const useIsMovieModePending = (_hasMovie: boolean) => false
