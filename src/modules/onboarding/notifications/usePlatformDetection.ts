import { useState } from 'react'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { isIos } from '@/state/platformFacts'

export type PromptStyle = 'android' | 'liquid-glass' | 'standard'

/** Since version 26 the dialogs of iOS look like glass. */
function detect(): PromptStyle {
  if (!isIos) return 'android'
  return Number.parseInt(cachedDeviceInfo.osVersion, 10) >= 26 ? 'liquid-glass' : 'standard'
}

/** Which dialog the system will show when it asks for the permission. */
export const usePlatformDetection = () => useState(detect)[0]
