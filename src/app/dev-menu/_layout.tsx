export { DevMenuStack as default } from '@/modules/devMenu'

/** If a URL directly opens a screen of the developer menu, back navigation from that screen leads to the menu. */
export const unstable_settings = { anchor: 'index' }
