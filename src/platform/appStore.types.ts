export interface Storefront {
  countryCode?: string
}
