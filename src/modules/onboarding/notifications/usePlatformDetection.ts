import { useState } from 'react'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { isIos } from '@/state/platformFacts'

export type PromptStyle = 'android' | 'liquid-glass' | 'standard'

/** Since iOS 26, the system's dialogs look like glass. */
function detect(): PromptStyle {
  if (!isIos) return 'android'
  return Number.parseInt(cachedDeviceInfo.osVersion, 10) >= 26 ? 'liquid-glass' : 'standard'
}

/** Returns the style of the system's permission dialog on this device. */
export const usePlatformDetection = () => useState(detect)[0]
