import { getPermissionsAsync } from 'expo-notifications'
import { Linking } from 'react-native'

export const areNotificationsAllowed = async () => (await getPermissionsAsync()).granted

/** The app's page in the system settings, where the viewer allows them or takes that back. */
export const openNotificationSettings = () => Linking.openSettings()
