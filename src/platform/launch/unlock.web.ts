/** Starts immediately, because web pages can always read their storage. */
export const startWhenUnlocked = (start: () => void) => start()
