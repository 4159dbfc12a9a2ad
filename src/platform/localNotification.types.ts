export interface LocalNotification {
  identifier: string
  title: string
  body: string
  data: Record<string, string>
}
