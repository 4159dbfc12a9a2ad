/** Every link starts the app at its index; the deep-link features lead on from there. */
export const redirectSystemPath = () => '/'
