export { DevMenuStack as default } from '@/modules/devMenu'

/**
 * If a URL opens one of the developer menu's screens directly, the router puts the menu itself below it, so that the
 * viewer can go back to it.
 */
export const unstable_settings = { anchor: 'index' }
