import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins'

const replacedServices = [
  'com.iterable.iterableapi.IterableFirebaseMessagingService',
  'expo.modules.notifications.service.ExpoFirebaseMessagingService',
]

/**
 * Removes the receivers of Firebase messages that come with the packages. Android delivers each message to only one
 * receiver, so `modules/iterable-delegate` receives all messages and passes them on to the packages.
 */
const withOnePushReceiver: ConfigPlugin = (config) =>
  withAndroidManifest(config, (project) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults)
    const removed = replacedServices.map((name) => ({
      $: { 'android:name': name, 'tools:node': 'remove' },
    }))
    application.service = [...(application.service ?? []), ...removed]
    return project
  })

export default withOnePushReceiver
