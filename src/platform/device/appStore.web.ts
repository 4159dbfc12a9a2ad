/** A browser has no store account. */
export const getStorefront = async (): Promise<string | undefined> => undefined
