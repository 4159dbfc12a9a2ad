const CHANGE = 'netInfo.networkStatusDidChange'
/** In ms, until an Android has tried a new line. */
const TRIAL = 250

/** What the phone tells of its line. A stuck one looks like any other. */
module.exports = ({ isIos, line, startTimer }, emit) => {
  let isConnected
  let isKnown = isIos

  /** An iPhone can't say whether the internet lies behind a line. */
  const describe = (isInternetReachable = isConnected) => ({
    type: isConnected ? 'wifi' : 'none',
    isConnected,
    details: isConnected || !isIos ? {} : null,
    ...(!isIos && { isInternetReachable }),
  })

  function follow() {
    if (isConnected === !line.isLost()) return
    isConnected = !line.isLost()
    emit(CHANGE, describe(false))
    if (isConnected && !isIos) startTimer(() => emit(CHANGE, describe()), TRIAL)
  }
  line.watch(() => isKnown && follow())

  return {
    async getCurrentState() {
      if (isKnown) {
        isConnected = !line.isLost()
        return describe()
      }
      // An Android has only begun to look.
      isKnown = true
      startTimer(follow)
      return { type: 'unknown', isConnected: false, isInternetReachable: false, details: {} }
    },
  }
}
