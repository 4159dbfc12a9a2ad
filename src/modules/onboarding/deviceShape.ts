import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { windowDimensions } from '@/components/window'

export const isTablet = cachedDeviceInfo.isTablet === 'true'

/** Wider than high is only a browser's window here. */
export const isWide = windowDimensions.width > windowDimensions.height

/** Texts and buttons don't grow with a wide window. */
export const CONTENT_WIDTH = !isTablet && windowDimensions.width > 600 ? 480 : '100%'
