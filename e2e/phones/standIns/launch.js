const TAP = 'expo.modules.notifications.actions.DEFAULT'

/** Returns the link or the push notification that launched the app. All values are null if neither did. */
module.exports = ({ opening = {} }) => {
  const { link, isPush } = opening
  if (!isPush) return { link: link ?? null, newestLink: link ?? null, tappedPush: null }
  const trigger = { type: 'push', payload: { itbl: {}, url: link } }
  const request = { identifier: 'push', trigger, content: { title: 'Title', data: { uri: link } } }
  return {
    link: null,
    newestLink: null,
    tappedPush: { actionIdentifier: TAP, notification: { date: 1, request } },
  }
}
