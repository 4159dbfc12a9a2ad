const installEngine = require('./engine.js')
const installExpoModules = require('./expoModules.js')
const answerExpo = require('./expoAnswers.js')
const createGestures = require('./gestures.js')
const createLine = require('./line.js')
const answerNetInfo = require('./netInfo.js')
const readOpening = require('./opening.js')
const installReactModules = require('./reactModules.js')
const answerReact = require('./reactAnswers.js')
const createScreen = require('./screen.js')
const answerForServices = require('./serviceAnswers.js')
const createVideoPlayers = require('./videoPlayers.js')

/** In ms, after the app has been left. */
const SMALL_WINDOW_OPENS = 400

/** Puts a phone's native side into this world; gives what a hand and an eye can do with it. */
module.exports = (host) => {
  const line = createLine(host)
  // Packages may say that the line is lost, in the phone's words or in the app's.
  const saysLost = (text) => text.includes(line.reason) || text.includes('The network connection was lost')
  const fail = (text) => saysLost(String(text)) || host.fail(text)
  const phone = { ...host, line, fail }
  const { emit, rest } = installEngine(phone)
  const screen = createScreen(phone)
  const videoPlayers = createVideoPlayers(phone, screen)
  const gestures = createGestures(phone, screen, emit)
  const opened = readOpening(phone)
  const services = answerForServices(phone, screen, opened, emit)
  installReactModules(phone, {
    ...answerReact(phone, screen, opened, emit),
    ...services.answers,
    RNCNetInfo: answerNetInfo(phone, emit),
    RNGestureHandlerModule: gestures.answers,
  })
  const { answers, notifications } = answerExpo(phone, screen, videoPlayers, opened, emit)
  installExpoModules(phone, answers)
  const tellState = (state) => emit('appStateDidChange', { app_state: state })
  /** An iPhone stops its small window by itself. */
  function turnScreenOff() {
    if (phone.isIos) videoPlayers.silence()
    else globalThis.expo.modules.Headphones.emit('onScreenOff')
  }
  return {
    press: screen.press,
    type: screen.type,
    swipe: screen.swipe,
    slide: gestures.slide,
    texts: screen.texts,
    openLink(url) {
      opened.newest = url
      emit('url', { url })
    },
    isPictureShown: screen.isPictureShown,
    hasView: screen.hasView,
    endPages: screen.endPages,
    isHeard: screen.isHeard,
    getSounding: videoPlayers.getSounding,
    silence: videoPlayers.silence,
    isLinkServiceTold: services.isLinkServiceTold,
    replay: videoPlayers.replay,
    pressHeadphones: videoPlayers.pressHeadphones,
    leave(isLocked) {
      if (phone.isIos) tellState('inactive')
      if (videoPlayers.leave(isLocked))
        phone.startTimer(() => screen.turnSmallWindow(true), SMALL_WINDOW_OPENS)
      rest(true)
      if (isLocked) turnScreenOff()
      phone.isAway = true
      // Behind what the players have told.
      phone.startTimer(() => tellState('background'))
    },
    turnScreenOff,
    /** The system's own panels lie over the app, or have gone again. Android doesn't tell. */
    cover: (isCovered) => phone.isIos && tellState(isCovered ? 'inactive' : 'active'),
    comeBack() {
      phone.isAway = false
      rest(false)
      screen.turnSmallWindow(false)
      tellState('active')
      services.comeBack()
    },
    /** With its ×: Android lets the clip go on. */
    closeSmallWindow() {
      if (phone.isIos) videoPlayers.silence()
      phone.startTimer(() => screen.turnSmallWindow(false))
    },
    loseHeadphones() {
      if (phone.isIos) videoPlayers.silence()
      else globalThis.expo.modules.Headphones.emit('onLost')
    },
    goBack: () => emit('hardwareBackPress'),
    turnLine: line.turn,
    unlock() {
      phone.isLocked = false
      emit('appStateDidChange', { app_state: 'active' })
    },
    receiveCrmPush: (message) =>
      globalThis.expo.modules.IterableDelegate.emit('onForegroundMessage', message),
    /** The last one that the app has posted; false when there is none. */
    tapNotification() {
      const request = notifications.pop()
      if (!request) return false
      const response = {
        notification: { request },
        actionIdentifier: 'expo.modules.notifications.actions.DEFAULT',
      }
      globalThis.expo.modules.ExpoNotificationsEmitter.emit('onDidReceiveNotificationResponse', response)
      return true
    },
    start: () =>
      globalThis.RN$AppRegistry.runApplication('main', { rootTag: 1, initialProps: {}, fabric: true }, 1),
  }
}
