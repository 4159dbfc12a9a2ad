export interface Storefront {
  countryCode?: string
}

/** None of the installed packages tells the country of the store account, and a browser has no such account. */
export const getStorefront = async (): Promise<Storefront | undefined> => undefined
