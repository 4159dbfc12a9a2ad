import { openOutsidePage } from '@/platform/links/outsidePage'

/** Opens the address in a browser or in the app that handles it. Does nothing if the system can't open it. */
export function openOutside(address: string) {
  openOutsidePage(address).catch(() => {})
}
