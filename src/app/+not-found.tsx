import { Redirect } from 'expo-router'

/** Unknown paths open the app's start. */
export default () => <Redirect href="/" />
