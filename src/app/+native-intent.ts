/** A link starts the app at its index, and moves nobody who is in it: the deep-link features lead on from there. */
export const redirectSystemPath = ({ initial }: { initial: boolean }) => (initial ? '/' : null)
