import { useState } from 'react'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { isIos } from '@/state/platformFacts'

export type PromptStyle = 'android' | 'liquid-glass' | 'standard'

/** iOS 26 introduced dialogs that look like glass. */
function detect(): PromptStyle {
  if (!isIos) return 'android'
  return Number.parseInt(cachedDeviceInfo.osVersion, 10) >= 26 ? 'liquid-glass' : 'standard'
}

/** Returns which style the system's permission dialog has. */
export const usePlatformDetection = () => useState(detect)[0]
