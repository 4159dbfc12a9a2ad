import { isTablet } from '@/client/cachedDeviceInfo'
import { windowDimensions } from '@/components/window'

/**
 * True if the window is wider than high. During onboarding this only happens in browsers, because phones and tablets
 * are locked to portrait.
 */
export const isWide = windowDimensions.width > windowDimensions.height

/** Limits the width of texts and buttons in wide browser windows. */
export const CONTENT_WIDTH = !isTablet && windowDimensions.width > 600 ? 480 : '100%'
