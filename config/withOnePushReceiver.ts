import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins'

const replacedServices = [
  'com.iterable.iterableapi.IterableFirebaseMessagingService',
  'expo.modules.notifications.service.ExpoFirebaseMessagingService',
]

/**
 * Removes the packages' own receivers of Firebase messages. Android delivers each message to only one of them, so
 * `modules/iterable-delegate` receives all and passes them on.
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
