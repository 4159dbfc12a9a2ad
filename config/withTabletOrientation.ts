import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins'

type Application = AndroidConfig.Manifest.ManifestApplication & { property?: object[] }

/**
 * Keeps the app's orientation lock on tablets with Android 16, which otherwise ignores it. Android 17 ignores this
 * property as well.
 */
const withTabletOrientation: ConfigPlugin = (config) =>
  withAndroidManifest(config, (project) => {
    const application: Application = AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults)
    const name = 'android.window.PROPERTY_COMPAT_ALLOW_RESTRICTED_RESIZABILITY'
    application.property = [{ $: { 'android:name': name, 'android:value': 'true' } }]
    return project
  })

export default withTabletOrientation
