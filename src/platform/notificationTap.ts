import { clearLastNotificationResponse } from 'expo-notifications'

/** The tap that opened the app is told to whoever asks for it, again and again, until it is forgotten. */
export const forgetNotificationTap = () => clearLastNotificationResponse()
