interface NotificationText {
  title?: string | null
  body?: string | null
}

/** As the system hands it over. */
export interface NotificationRequest {
  identifier: string
  content: NotificationText & { data?: Record<string, unknown> | null }
  /** Of a push it holds what the push service delivered: Android's message, the iPhone's payload. */
  trigger?: {
    type?: string
    remoteMessage?: { notification?: NotificationText | null; data?: Record<string, unknown> }
    payload?: Record<string, unknown>
  } | null
}

/** A tap on a notification. */
export interface NotificationResponse {
  notification: { request: NotificationRequest; date?: number }
}

/** What the app posts by itself. */
export interface LocalNotification {
  identifier: string
  title: string
  body: string
  data?: Record<string, unknown> | null
}
