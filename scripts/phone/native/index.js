const installEngine = require('./engine.js')
const installExpoModules = require('./expoModules.js')
const answerExpo = require('./expoAnswers.js')
const installReactModules = require('./reactModules.js')
const answerReact = require('./reactAnswers.js')
const createScreen = require('./screen.js')
const answerForServices = require('./serviceAnswers.js')

/** Puts a phone's native side into this world; gives what a hand and an eye can do with it. */
module.exports = (phone) => {
  const emit = installEngine(phone)
  const screen = createScreen(phone)
  installReactModules(phone, { ...answerReact(phone, screen), ...answerForServices(phone, screen, emit) })
  const { answers, notifications, stopClips } = answerExpo(phone, screen, emit)
  installExpoModules(phone, answers)
  return {
    press: screen.press,
    type: screen.type,
    swipe: screen.swipe,
    texts: screen.texts,
    openLink: (url) => emit('url', { url }),
    isPictureShown: screen.isPictureShown,
    hasView: screen.hasView,
    isHeard: screen.isHeard,
    leave() {
      if (phone.isIos) emit('appStateDidChange', { app_state: 'inactive' })
      stopClips()
      emit('appStateDidChange', { app_state: 'background' })
    },
    comeBack: () => emit('appStateDidChange', { app_state: 'active' }),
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
