/**
 * Keeps the router from opening links itself: a launch starts at "/", and later links are ignored. `deepLinks` opens
 * them.
 */
export const redirectSystemPath = ({ initial }: { initial: boolean }) => (initial ? '/' : null)
