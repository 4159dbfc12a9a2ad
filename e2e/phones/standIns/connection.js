const OFFLINE_ERROR = 'Unable to resolve host'
const DELAYS_MS = { good: 30, slow: 600 }

/**
 * The phone's internet connection: "good", "slow", "stalled" (transfers wait until it works again) or "offline" (they
 * fail immediately).
 */
module.exports = ({ startTimer }) => {
  const listeners = new Set()
  let quality = 'good'
  let stalled = []

  return {
    OFFLINE_ERROR,
    transfer: () =>
      new Promise((resolve, reject) => {
        const fail = () => reject(new Error(OFFLINE_ERROR))
        if (quality === 'stalled') stalled.push({ resolve, fail })
        else if (quality === 'offline') startTimer(fail)
        else startTimer(resolve, DELAYS_MS[quality])
      }),
    isOffline: () => quality === 'offline',
    onChange: (listener) => listeners.add(listener),
    set(newQuality) {
      quality = newQuality
      for (const listener of listeners) listener(quality)
      if (quality === 'stalled') return
      // Finish the newest transfer first, to test that the app doesn't rely on the order of responses.
      const transfers = stalled.reverse()
      stalled = []
      for (const { resolve, fail } of transfers) startTimer(quality === 'offline' ? fail : resolve)
    },
  }
}
