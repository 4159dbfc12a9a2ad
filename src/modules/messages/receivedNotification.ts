import { AppState } from 'react-native'
import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { postNotification } from '@/platform/pushes/notifications'
import type { NotificationRequest } from '@/platform/pushes/notifications.types'
import { localStorage } from '@/state/storage/localStorage'

/** Notifications carry links, and those may carry credentials. */
export const track = (name: string, payload: Record<string, unknown>) =>
  trackInfo(name, sanitizeParamsForLogging(payload))

const isOwnPost = ({ identifier }: NotificationRequest) =>
  identifier === localStorage.get('locallyScheduledNotificationIdentifier')

/** A push without a title is none for the viewer, unless it is posted anew with one. */
export const isShownInForeground = (notification: NotificationRequest) =>
  Boolean(notification.content.title) || isOwnPost(notification)

type Post = Pick<NotificationRequest, 'identifier'> & NotificationRequest['content']

function postOrMiss({ identifier, title, body, data }: Post, source: Record<string, unknown>) {
  if (!title || !body) return track('push_notification-missing_data', source)
  localStorage.save('locallyScheduledNotificationIdentifier', identifier)
  postNotification({ identifier, title, body, data }).catch(() => {
    // The viewer misses one notification.
  })
}

/** Lets the system draw what it would not: a push whose text is in the message alone. */
export function handleNotification(notification: NotificationRequest) {
  if (isOwnPost(notification)) return localStorage.remove('locallyScheduledNotificationIdentifier')
  const { identifier, content, trigger } = notification
  const source = { handler: 'foreground', trigger, content }
  track('push_notification-received', { appState: AppState.currentState, ...source })
  const message = trigger?.type === 'push' ? trigger.remoteMessage : undefined
  if (content.title || !message) return
  const { title, body } = message.notification ?? {}
  postOrMiss({ identifier, title, body: content.body || body, data: content.data ?? message.data }, source)
}

/** The CRM's own pushes go past the system while the app is in front. */
export function handleCrmPush(push: NotificationRequest['content']) {
  const handler = 'foreground_iterable_delegate'
  const { title, body, data } = push
  if (title && body) {
    track('push_notification-received', { appState: AppState.currentState, handler, title, body, data })
  }
  postOrMiss({ identifier: `iterable-fg-${Date.now()}`, ...push }, { handler, payload: push })
}

export function handleBackgroundPush(push: { error?: unknown }) {
  const name = push.error ? 'push_notification-error' : 'push_notification-received'
  track(name, { appState: AppState.currentState, handler: 'background', ...push })
}
