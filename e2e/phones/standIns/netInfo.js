const CHANGE = 'netInfo.networkStatusDidChange'
/** How long Android checks a new connection before it reports that the internet is reachable. */
const REACHABILITY_CHECK_MS = 250

/** Replaces `@react-native-community/netinfo`. Like the real package, it reports a stalled connection as a good one. */
module.exports = ({ isIos, connection, startTimer }, emit) => {
  let isConnected
  let hasState = isIos

  /** iOS doesn't report whether the internet is reachable. */
  const describe = (isInternetReachable = isConnected) => ({
    type: isConnected ? 'wifi' : 'none',
    isConnected,
    details: isConnected || !isIos ? {} : null,
    ...(!isIos && { isInternetReachable }),
  })

  function reportChange() {
    if (isConnected === !connection.isOffline()) return
    isConnected = !connection.isOffline()
    emit(CHANGE, describe(false))
    if (isConnected && !isIos) startTimer(() => emit(CHANGE, describe()), REACHABILITY_CHECK_MS)
  }
  connection.onChange(() => hasState && reportChange())

  return {
    async getCurrentState() {
      if (hasState) {
        isConnected = !connection.isOffline()
        return describe()
      }
      // On Android, the first call returns an unknown state. An event reports the real state a moment later.
      hasState = true
      startTimer(reportChange)
      return { type: 'unknown', isConnected: false, isInternetReachable: false, details: {} }
    },
  }
}
