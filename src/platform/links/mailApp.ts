import { startActivityAsync } from 'expo-intent-launcher'
import { Linking, Platform } from 'react-native'

/** The mail app stays an app of its own, not a screen of this one. */
const FLAG_ACTIVITY_NEW_TASK = 0x10000000

/** Opens the inbox of the viewer's mail app. */
export async function openMailApp() {
  if (Platform.OS === 'ios') return Linking.openURL('message:')
  return startActivityAsync('android.intent.action.MAIN', {
    category: 'android.intent.category.APP_EMAIL',
    flags: FLAG_ACTIVITY_NEW_TASK,
  })
}
