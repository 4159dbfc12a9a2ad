import type { Storefront } from './appStore.types'

/** A browser has no store account. */
export const getStorefront = async (): Promise<Storefront | undefined> => undefined
