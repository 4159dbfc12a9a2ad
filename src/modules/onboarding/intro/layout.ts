import { isTablet } from '@/client/cachedDeviceInfo'
import { windowDimensions } from '@/components/window'
import { isAndroid } from '@/state/platformFacts'
import { isWide } from '../deviceShape'

const { width, height } = windowDimensions

export const FADE_DURATION_MS = isAndroid ? 1500 : 700
/** Speed at which the cover wall moves, in points per second. */
export const WALL_SPEED = 18

const phoneColumns = isTablet ? 4 : 3
export const COLUMN_COUNT = isWide ? Math.round(width / 190) : phoneColumns
export const COVER_GAP = isTablet ? 28 : 16
export const COVER_WIDTH = width / COLUMN_COUNT - (isTablet ? 32 : 26)
/** Rounded, because fractions would add up to a visible jump when the wall's animation restarts. */
export const COVER_HEIGHT = Math.round((COVER_WIDTH * 71) / 51)

/** Height of the area at the bottom of the screen that has no covers. */
export const SPACE_BELOW_WALL = isWide ? height * 0.4 : width * (isTablet ? 0.35 : 0.55)
export const WALL_HEIGHT = height - SPACE_BELOW_WALL
export const GRADIENT_HEIGHT = height / 2.5
