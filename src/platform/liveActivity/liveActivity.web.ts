import type { ActivityBridge } from './liveActivity.types'

/** Browsers have no lock screen. */
export const activityBridge: ActivityBridge | undefined = undefined

export const hasDynamicIsland = () => false
