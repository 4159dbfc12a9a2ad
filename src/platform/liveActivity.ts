import { modelId } from 'expo-device'
import { NativeModules, Platform } from 'react-native'
import type { ActivityBridge } from './liveActivity.types'

/** Absent on Android, and on iPhones as long as the build has no such module. */
export const activityBridge: ActivityBridge | undefined =
  Platform.OS === 'ios' ? (NativeModules._ActivityNativeModule ?? undefined) : undefined

/** The iPhone 14 Pro ("iPhone15,2") was the first to have one; of its followers only the 16e ("iPhone17,5") has none. */
export function hasDynamicIsland(model = modelId ?? '') {
  const [, generation = 0, variant = 0] = (/^iPhone(\d+),(\d+)$/.exec(model) ?? []).map(Number)
  return model !== 'iPhone17,5' && (generation > 15 || (generation === 15 && variant >= 2))
}
