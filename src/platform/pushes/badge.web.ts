export const clearBadge = () => {
  navigator.clearAppBadge?.().catch(() => {
    // Only installed web apps have a badge.
  })
}
