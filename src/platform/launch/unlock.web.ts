/** Browsers have no such lock. */
export const startWhenUnlocked = (start: () => void) => start()
