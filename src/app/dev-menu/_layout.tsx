export { DevMenuStack as default } from '@/modules/devMenu'

/** Puts the menu beneath a screen that is opened by its address. */
export const unstable_settings = { anchor: 'index' }
