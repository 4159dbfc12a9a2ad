/** Why a call fails without a line. */
const reason = 'Unable to resolve host'

/**
 * The phone's way to the internet. What it carries takes a moment; on a "stuck" line it waits until that is "good" again,
 * and a "lost" one fails at once.
 */
module.exports = ({ startTimer }) => {
  const watchers = new Set()
  let quality = 'good'
  let waiting = []

  return {
    reason,
    carry: () =>
      new Promise((resolve, reject) => {
        const parcel = { resolve, fail: () => reject(new Error(reason)) }
        if (quality === 'good') startTimer(resolve, 30)
        else if (quality === 'lost') startTimer(parcel.fail)
        else waiting.push(parcel)
      }),
    isLost: () => quality === 'lost',
    watch: (watcher) => watchers.add(watcher),
    turn(newQuality) {
      quality = newQuality
      for (const watcher of watchers) watcher(quality)
      if (quality === 'stuck') return
      // The last one first: nobody may count on another order.
      const parcels = waiting.reverse()
      waiting = []
      for (const { resolve, fail } of parcels) startTimer(quality === 'good' ? resolve : fail)
    },
  }
}
