import { Redirect } from 'expo-router'

/** An unknown path starts like the app itself. */
export default () => <Redirect href="/" />
