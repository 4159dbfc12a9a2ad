import type { ActivityBridge } from './liveActivity.types'

/** Only iPhones have them. */
export const activityBridge: ActivityBridge | undefined = undefined

export const hasDynamicIsland = () => false
