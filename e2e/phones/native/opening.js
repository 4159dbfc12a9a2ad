const TAP = 'expo.modules.notifications.actions.DEFAULT'

/** What the app finds that it was opened with: a link, or a tapped push of the CRM's. */
module.exports = ({ opening = {} }) => {
  const { link, isPush } = opening
  if (!isPush) return { link: link ?? null, newest: link ?? null, tap: null }
  const trigger = { type: 'push', payload: { itbl: {}, url: link } }
  const request = { identifier: 'push', trigger, content: { title: 'Title', data: { uri: link } } }
  return { link: null, newest: null, tap: { actionIdentifier: TAP, notification: { date: 1, request } } }
}
