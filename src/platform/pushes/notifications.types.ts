interface NotificationText {
  title?: string | null
  body?: string | null
}

export interface NotificationRequest {
  identifier: string
  content: NotificationText & { data?: Record<string, unknown> | null }
  /** For a push, contains the message of Android's push service or the payload of Apple's. */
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

export interface LocalNotification {
  identifier: string
  title: string
  body: string
  data?: Record<string, unknown> | null
}
