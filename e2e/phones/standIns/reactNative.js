const installNitro = require('./install/nitro.js')
const { installReanimated, installWorklets } = require('./install/worklets.js')

// Created before the bundle runs, because a package may replace the global `Promise`.
const resolved = Promise.resolve()

/**
 * Implements the methods of React Native's modules, and of modules that packages add in the same way. Methods that
 * aren't listed here return an empty value.
 */
module.exports = (phone, { measure, measureInWindow, readDimensions }, launch, emit, alerts) => {
  const { config, connection, fail, insets, isIos, now, startTimer, versions, window } = phone
  const constants = (values) => ({ getConstants: () => values })
  const ownHosts = config.android.intentFilters.flatMap(({ data }) => data.map(({ host }) => host))
  const linking = {
    /** iOS returns the link that launched the app. Android returns the newest link. */
    getInitialURL: async () => (isIos ? launch.link : launch.newestLink),
    canOpenURL: async () => true,
    /** Links with the app's scheme open the app. Its `https` links open the app on Android, but the browser on iOS. */
    async openURL(url) {
      if (url.startsWith(`${config.scheme}://`)) startTimer(() => emit('url', { url }), 80)
      else if (!isIos && ownHosts.includes(/^https:\/\/([^/]+)/.exec(url)?.[1]))
        fail(`Android opens the app again with its own link: ${url}`)
    },
  }

  /** `choose` receives the index of the pressed button. */
  function showAlert(title, message, buttons, choose) {
    const alert = {
      title,
      message,
      buttons,
      press(index) {
        alerts.splice(alerts.indexOf(alert), 1)
        choose(index)
      },
    }
    alerts.push(alert)
  }

  return {
    AlertManager: {
      alertWithArgs({ title, message, buttons = [] }, callback) {
        const keys = buttons.map((button) => Object.keys(button)[0])
        showAlert(title, message, buttons.flatMap(Object.values), (index) => callback(keys[index], ''))
      },
    },
    Appearance: { getColorScheme: () => 'dark' },
    AppState: constants({ initialAppState: phone.isLaunchedInBackground ? 'background' : 'active' }),
    BlobModule: constants({ BLOB_URI_SCHEME: 'blob', BLOB_URI_HOST: null }),
    DeviceEventManager: { invokeDefaultBackPressHandler: () => fail('"Back" has closed the app') },
    DeviceInfo: constants({ Dimensions: readDimensions() }),
    DialogManagerAndroid: {
      getConstants: () => ({
        buttonClicked: 'buttonClicked',
        dismissed: 'dismissed',
        buttonPositive: -1,
        buttonNegative: -2,
        buttonNeutral: -3,
      }),
      showAlert({ title, message, buttonPositive, buttonNegative, buttonNeutral }, _, callback) {
        const buttons = [
          [-1, buttonPositive],
          [-2, buttonNegative],
          [-3, buttonNeutral],
        ].filter(([, text]) => text !== undefined)
        const texts = buttons.map(([, text]) => text)
        showAlert(title, message, texts, (index) => callback('buttonClicked', buttons[index][0]))
      },
    },
    ExceptionsManager: { reportException: ({ message, stack }) => fail(message, stack) },
    IntentAndroid: linking,
    I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
    LinkingManager: linking,
    NativeDOMCxx: { linkRootNode: () => ({}), measure, measureInWindow },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (callback, { timeout = 0 } = {}) =>
        startTimer(() => callback({ timeRemaining: () => 40 }), phone.isBusy ? timeout : 0),
    },
    NativeMicrotasksCxx: { queueMicrotask: (callback) => void resolved.then(callback) },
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
      /** Without a connection, Android fails immediately, but iOS first shows Google's page. */
      async signIn() {
        if (connection.isOffline()) throw Object.assign(new Error('NETWORK_ERROR'), { code: '7' })
      },
    },
    RNSentry: {
      /** An error report has three lines of JSON: a header, the type of the content, and the content itself. */
      async captureEnvelope(envelope) {
        const errors = JSON.parse(atob(envelope).split('\n')[2]).exception?.values ?? []
        if (errors.some(({ value }) => value?.includes(connection.OFFLINE_ERROR)))
          fail(`Being offline was reported as an error: ${errors.map(({ type }) => type)}`)
      },
    },
    SourceCode: constants({ scriptURL: 'file:///main.jsbundle' }),
    StatusBarManager: constants({ HEIGHT: 24 }),
    WorkletsModule: { installTurboModule: () => installWorklets(phone) },
  }
}
