export const getStorefront = async (): Promise<string | undefined> => undefined
