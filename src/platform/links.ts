import * as Linking from 'expo-linking'

/** The link that launched the app, if one did. */
export const getLaunchLink = () => Linking.getInitialURL()
