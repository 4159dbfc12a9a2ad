export const clearBadge = () => {
  navigator.clearAppBadge?.().catch(() => {
    // Ignored, because only installed web apps have a badge.
  })
}
