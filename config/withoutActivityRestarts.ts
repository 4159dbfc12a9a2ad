import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins'

/**
 * Keeps the current screen when the viewer changes the phone's font size, display size or language. Otherwise Android
 * restarts the activity, and the app opens on the home screen.
 */
const withoutActivityRestarts: ConfigPlugin = (config) =>
  withAndroidManifest(config, (project) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults)
    const changes = activity.$['android:configChanges']
    if (!changes) throw new Error('withoutActivityRestarts: the main activity has no android:configChanges')
    activity.$['android:configChanges'] = `${changes}|fontScale|density|locale|layoutDirection`
    return project
  })

export default withoutActivityRestarts
