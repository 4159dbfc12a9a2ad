/**
 * Expo Router calls this for each link that opens the app. The module `deepLinks` opens the links itself, so the router
 * starts at "/" and ignores later links.
 */
export const redirectSystemPath = ({ initial }: { initial: boolean }) => (initial ? '/' : null)
