import { AppState } from 'react-native'
import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { postNotification } from '@/platform/pushes/notifications'
import type { NotificationRequest } from '@/platform/pushes/notifications.types'
import { localStorage } from '@/state/storage/localStorage'

/**
 * Tracks an event about a notification. Removes secrets from the payload, because links in notifications can contain
 * credentials.
 */
export const track = (name: string, payload: Record<string, unknown>) =>
  trackInfo(name, sanitizeParamsForLogging(payload))

const isRepost = ({ identifier }: NotificationRequest) =>
  identifier === localStorage.get('locallyScheduledNotificationIdentifier')

/**
 * Decides whether a notification is shown while the app is in the foreground. Pushes without a title are hidden.
 * `handleNotification` posts some of them again with a title.
 */
export const isShownInForeground = (notification: NotificationRequest) =>
  Boolean(notification.content.title) || isRepost(notification)

type LocalPost = Pick<NotificationRequest, 'identifier'> & NotificationRequest['content']

function postLocally({ identifier, title, body, data }: LocalPost, details: Record<string, unknown>) {
  if (!title || !body) return track('push_notification-missing_data', details)
  localStorage.save('locallyScheduledNotificationIdentifier', identifier)
  postNotification({ identifier, title, body, data }).catch(() => {
    // Ignore the error, because there is no other way to show the notification.
  })
}

/**
 * Handles a push that arrives in the foreground. Android doesn't show a push whose title is only in `remoteMessage`, so
 * this posts a local notification with the same title and text.
 */
export function handleNotification(notification: NotificationRequest) {
  if (isRepost(notification)) return localStorage.remove('locallyScheduledNotificationIdentifier')
  const { identifier, content, trigger } = notification
  const details = { handler: 'foreground', trigger, content }
  track('push_notification-received', { appState: AppState.currentState, ...details })
  const message = trigger?.type === 'push' ? trigger.remoteMessage : undefined
  if (content.title || !message) return
  const { title, body } = message.notification ?? {}
  postLocally({ identifier, title, body: content.body || body, data: content.data ?? message.data }, details)
}

/**
 * Posts a push from the CRM as a local notification. In the foreground the system doesn't show these pushes, because
 * the CRM's SDK receives them instead.
 */
export function handleCrmPush(push: NotificationRequest['content']) {
  const handler = 'foreground_iterable_delegate'
  const { title, body, data } = push
  if (title && body) {
    track('push_notification-received', { appState: AppState.currentState, handler, title, body, data })
  }
  postLocally({ identifier: `iterable-fg-${Date.now()}`, ...push }, { handler, payload: push })
}

export function handleBackgroundPush(push: { error?: unknown }) {
  const name = push.error ? 'push_notification-error' : 'push_notification-received'
  track(name, { appState: AppState.currentState, handler: 'background', ...push })
}
