import type { LocalNotification } from './localNotification.types'

/** The browser asks the viewer first, once. */
export async function showNotification({ identifier, title, body, data }: LocalNotification) {
  const permission = typeof Notification === 'undefined' ? 'denied' : await Notification.requestPermission()
  if (permission !== 'granted') throw new Error('The browser shows no notifications of this page')
  new Notification(title, { tag: identifier, body, data })
}
