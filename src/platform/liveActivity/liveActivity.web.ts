import type { ActivityBridge } from './liveActivity.types'

/** Live Activities only exist on iPhones. */
export const activityBridge: ActivityBridge | undefined = undefined

export const hasDynamicIsland = () => false
