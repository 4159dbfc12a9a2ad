export const clearBadge = () => {
  navigator.clearAppBadge?.().catch(() => {
    // Only an installed page has a badge.
  })
}
