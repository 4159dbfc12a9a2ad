const installNitro = require('./nitro.js')
const { installReanimated, installWorklets } = require('./worklets.js')

// A package may put another `Promise` in the place of the engine's.
const settled = Promise.resolve()

/** What the methods of React Native's modules and their kin answer; those that aren't here answer nothing. */
module.exports = (phone, { measure, measureInWindow, readDimensions }, opened, emit) => {
  const { config, fail, insets, isIos, line, now, startTimer, versions, window } = phone
  const constants = (values) => ({ getConstants: () => values })
  const linking = {
    /** Android's screen keeps the newest in place of the first. */
    getInitialURL: async () => (isIos ? opened.link : opened.newest),
    canOpenURL: async () => true,
    /** The app's own scheme leads back to it. So do its web links on Android; an iPhone shows them in the browser. */
    async openURL(url) {
      if (url.startsWith(`${config.scheme}://`)) startTimer(() => emit('url', { url }), 80)
      else if (!isIos && ownHosts.includes(/^https:\/\/([^/]+)/.exec(url)?.[1]))
        fail(`Android opens the app with its own link again: ${url}`)
    },
  }
  const ownHosts = config.android.intentFilters.flatMap(({ data }) => data.map(({ host }) => host))

  return {
    Appearance: { getColorScheme: () => 'dark' },
    AppState: constants({ initialAppState: phone.isUnseen ? 'background' : 'active' }),
    BlobModule: constants({ BLOB_URI_SCHEME: 'blob', BLOB_URI_HOST: null }),
    DeviceEventManager: { invokeDefaultBackPressHandler: () => fail('"Back" has closed the app') },
    DeviceInfo: constants({ Dimensions: readDimensions() }),
    ExceptionsManager: { reportException: ({ message, stack }) => fail(message, stack) },
    IntentAndroid: linking,
    I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
    LinkingManager: linking,
    NativeDOMCxx: { linkRootNode: () => ({}), measure, measureInWindow },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (callback, { timeout = 0 } = {}) =>
        startTimer(() => callback({ timeRemaining: () => 40 }), phone.isSlow ? timeout : 0),
    },
    NativeMicrotasksCxx: { queueMicrotask: (callback) => void settled.then(callback) },
    NativePerformanceCxx: { now },
    NitroModules: { install: () => installNitro(phone) },
    PlatformConstants: constants({
      reactNativeVersion: versions.reactNative,
      osVersion: '18',
      Version: 35,
      Release: '15',
    }),
    ReanimatedModule: { installTurboModule: () => installReanimated(phone) },
    RNCSafeAreaContext: constants({ initialWindowMetrics: { insets, frame: { x: 0, y: 0, ...window } } }),
    RNGoogleSignin: {
      /** Only Android's own services find out before the viewer does. */
      async signIn() {
        if (line.isLost()) throw Object.assign(new Error('NETWORK_ERROR'), { code: '7' })
      },
    },
    RNSentry: {
      /** Lines of JSON: whose it is, what it is, and the report itself. */
      async captureEnvelope(envelope) {
        const errors = JSON.parse(atob(envelope).split('\n')[2]).exception?.values ?? []
        if (errors.some(({ value }) => value?.includes(line.reason)))
          fail(`A lost line was reported as an error: ${errors.map(({ type }) => type)}`)
      },
    },
    SourceCode: constants({ scriptURL: 'file:///main.jsbundle' }),
    StatusBarManager: constants({ HEIGHT: 24 }),
    WorkletsModule: { installTurboModule: () => installWorklets(phone) },
  }
}
