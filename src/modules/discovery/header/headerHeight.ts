import { isTablet } from '@/client/cachedDeviceInfo'
import { windowDimensions } from '@/components/window'

interface HeaderContent {
  hasPromotedSeries: boolean
  isSmallerPromoCovers: boolean
  isUpdateFontsAndSpacingVariant: boolean
  safeAreaTop: number
}

/**
 * Returns the height of the header above the shelves. It doesn't depend on images that are still loading, so that the
 * shelves never move.
 */
export function getHeaderHeight(content: HeaderContent) {
  if (!content.hasPromotedSeries) return content.safeAreaTop + 65
  if (content.isSmallerPromoCovers) return windowDimensions.height * (isTablet ? 0.4 : 0.325)
  return windowDimensions.height * (content.isUpdateFontsAndSpacingVariant ? 0.43 : 0.5)
}

export const getSectionListHeaderContentTop = ({ safeAreaTop }: { safeAreaTop: number }) => safeAreaTop + 10
