/** On phones, a series always opens in portrait, so the player needn't wait for the flag that enables movie mode. */
export const useIsMovieModePending = (_hasMovie: boolean) => false
