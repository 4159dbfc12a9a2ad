const installEngine = require('./engine.js')
const installExpoModules = require('./expoModules.js')
const answerExpo = require('./expoAnswers.js')
const installReactModules = require('./reactModules.js')
const answerReact = require('./reactAnswers.js')
const createScreen = require('./screen.js')

/** Puts a phone's native side into this world; gives what a hand and an eye can do with it. */
module.exports = (phone) => {
  const emit = installEngine(phone)
  const screen = createScreen(phone)
  installReactModules(phone, answerReact(phone, screen))
  installExpoModules(phone, answerExpo(phone))
  return {
    press: screen.press,
    type: screen.type,
    swipe: screen.swipe,
    texts: screen.texts,
    openLink: (url) => emit('url', { url }),
    tapNotification: (data) => {
      const request = { identifier: phone.randomUUID(), content: { title: 'Title', data }, trigger: null }
      const response = {
        notification: { request },
        actionIdentifier: 'expo.modules.notifications.actions.DEFAULT',
      }
      globalThis.expo.modules.ExpoNotificationsEmitter.emit('onDidReceiveNotificationResponse', response)
    },
    start: () =>
      globalThis.RN$AppRegistry.runApplication('main', { rootTag: 1, initialProps: {}, fabric: true }, 1),
  }
}
