const installNitro = require('./nitro.js')
const { installReanimated, installWorklets } = require('./worklets.js')

// A package may put another `Promise` in the place of the engine's.
const settled = Promise.resolve()

/** What the methods of React Native's modules and their kin answer; those that aren't here answer nothing. */
module.exports = (phone, { measure, measureInWindow, readDimensions }) => {
  const { fail, insets, line, now, startTimer, versions, window } = phone
  const constants = (values) => ({ getConstants: () => values })

  return {
    Appearance: { getColorScheme: () => 'dark' },
    AppState: constants({ initialAppState: phone.isLocked ? 'background' : 'active' }),
    BlobModule: constants({ BLOB_URI_SCHEME: 'blob', BLOB_URI_HOST: null }),
    DeviceEventManager: { invokeDefaultBackPressHandler: () => fail('"Back" has closed the app') },
    DeviceInfo: constants({ Dimensions: readDimensions() }),
    ExceptionsManager: { reportException: ({ message, stack }) => fail(message, stack) },
    I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
    NativeDOMCxx: { linkRootNode: () => ({}), measure, measureInWindow },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (callback) => startTimer(() => callback({ timeRemaining: () => 40 })),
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
    RNSentry: {
      captureEnvelope: async (envelope) =>
        atob(envelope).includes(line.reason) && fail('A lost line was reported as an error'),
    },
    SourceCode: constants({ scriptURL: 'file:///main.jsbundle' }),
    StatusBarManager: constants({ HEIGHT: 24 }),
    WorkletsModule: { installTurboModule: () => installWorklets(phone) },
  }
}
