import { startActivityAsync } from 'expo-intent-launcher'
import { Linking, Platform } from 'react-native'

/** An Android flag that opens the mail app as a separate app instead of as a screen of this one. */
const FLAG_ACTIVITY_NEW_TASK = 0x10000000

export const canOpenMailApp: boolean = true

/** Opens the inbox. Rejects if the phone has no mail app. */
export async function openMailApp() {
  if (Platform.OS === 'ios') return Linking.openURL('message:')
  return startActivityAsync('android.intent.action.MAIN', {
    category: 'android.intent.category.APP_EMAIL',
    flags: FLAG_ACTIVITY_NEW_TASK,
  })
}
