const installEngine = require('./install/engine.js')
const installExpoModules = require('./install/expoModules.js')
const installReactModules = require('./install/reactModules.js')
const createConnection = require('./connection.js')
const createExpo = require('./expo.js')
const createGestures = require('./gestures.js')
const readLaunch = require('./launch.js')
const createNetInfo = require('./netInfo.js')
const createReactNative = require('./reactNative.js')
const createScreen = require('./screen.js')
const createServices = require('./services.js')
const createVideoPlayers = require('./videoPlayers.js')

const PICTURE_IN_PICTURE_DELAY_MS = 400

/** Adds all native modules to the engine's globals. Returns the `Device` of `../phone/device.ts`. */
module.exports = (host) => {
  const connection = createConnection(host)
  // Packages may log errors about a lost connection. All other logged errors are failures.
  const offlineErrors = [
    connection.OFFLINE_ERROR,
    'The network connection was lost',
    'the main service is down',
  ]
  const isOfflineError = (text) => offlineErrors.some((error) => text.includes(error))
  const fail = (text) => isOfflineError(String(text)) || host.fail(text)
  const phone = { ...host, connection, fail, isInBackground: false }
  const { emit, pauseTimers } = installEngine(phone)
  const screen = createScreen(phone)
  const videoPlayers = createVideoPlayers(phone, screen)
  const gestures = createGestures(phone, screen, emit)
  const launch = readLaunch(phone)
  const services = createServices(phone, screen, launch, emit)
  const alerts = []
  installReactModules(phone, {
    ...createReactNative(phone, screen, launch, emit, alerts),
    ...services.modules,
    RNCNetInfo: createNetInfo(phone, emit),
    RNGestureHandlerModule: gestures.module,
  })
  const expo = createExpo(phone, screen, videoPlayers, launch, emit)
  installExpoModules(phone, expo.modules)
  const emitToModule = (name, event, detail) => globalThis.expo.modules[name].emit(event, detail)

  const setAppState = (state) => emit('appStateDidChange', { app_state: state })
  /** Pauses clips in picture-in-picture: iOS does it automatically, but on Android the app must react to an event. */
  function turnScreenOff() {
    if (phone.isIos) videoPlayers.pauseAll()
    else emitToModule('Headphones', 'onScreenOff')
  }
  function leaveApp(isLocked) {
    if (phone.isIos) setAppState('inactive')
    if (videoPlayers.leaveApp(isLocked))
      phone.startTimer(() => screen.setPictureInPicture(true), PICTURE_IN_PICTURE_DELAY_MS)
    pauseTimers(true)
    if (isLocked) turnScreenOff()
    phone.isInBackground = true
    // Delayed, because on a phone the app first gets the events of its video players.
    phone.startTimer(() => setAppState('background'))
  }

  // React Native adds 10 for each window.
  let rootTag = -9
  function launchApp() {
    rootTag += 10
    globalThis.RN$AppRegistry.runApplication('main', { rootTag, initialProps: {}, fabric: true }, 1)
  }
  function receiveLink(url) {
    launch.newestLink = url
    launch.isLinkCleared = false
  }

  return {
    alerts,
    press: screen.press,
    touch: screen.touch,
    type: screen.type,
    swipe: screen.swipe,
    slide: gestures.slide,
    pressBack: () => emit('hardwareBackPress'),
    getElements: screen.getElements,
    getTexts: screen.getTexts,
    hasView: screen.hasView,
    isAccessible: screen.isAccessible,
    isClipVisible: screen.isClipVisible,
    getPlayers: videoPlayers.getPlayers,
    getPlayingClips: videoPlayers.getPlayingClips,
    hasTrackingChoice: services.hasTrackingChoice,

    launchApp,
    leaveApp: () => leaveApp(false),
    lock: () => leaveApp(true),
    turnScreenOff,
    returnToApp() {
      phone.isInBackground = false
      pauseTimers(false)
      screen.setPictureInPicture(false)
      videoPlayers.returnToApp()
      setAppState('active')
      services.startLinkSession()
    },
    unlock() {
      phone.isLocked = false
      setAppState('active')
    },
    /** Only iOS notifies the app when the control center covers it. */
    openControlCenter: () => phone.isIos && setAppState('inactive'),
    closeControlCenter: () => phone.isIos && setAppState('active'),
    openLink(url) {
      emit('url', { url })
      receiveLink(url)
    },
    openLinkInNewWindow(url) {
      globalThis.RN$stopSurface(rootTag)
      receiveLink(url)
      launchApp()
    },

    replayInPictureInPicture: videoPlayers.replayInPictureInPicture,
    /** Android closes the picture-in-picture window, but doesn't pause the clip. */
    closePictureInPicture() {
      if (phone.isIos) videoPlayers.pauseAll()
      phone.startTimer(() => screen.setPictureInPicture(false))
    },
    interruptAudio: videoPlayers.pauseAll,
    disconnectHeadphones() {
      if (phone.isIos) videoPlayers.pauseAll()
      else emitToModule('Headphones', 'onLost')
    },
    pressHeadphoneButton: videoPlayers.pressHeadphoneButton,
    setConnection: connection.set,
    killWebViews: screen.killWebViews,
    postFromWebViews: screen.postFromWebViews,

    receivePush: (uri) =>
      emitToModule('IterableDelegate', 'onForegroundMessage', {
        title: 'Title',
        body: 'Text',
        data: { uri },
      }),
    tapNotification() {
      const request = expo.notifications.pop()
      if (!request) return false
      emitToModule('ExpoNotificationsEmitter', 'onDidReceiveNotificationResponse', {
        notification: { request },
        actionIdentifier: 'expo.modules.notifications.actions.DEFAULT',
      })
      return true
    },
  }
}
