import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins'

type Application = AndroidConfig.Manifest.ManifestApplication & { property?: object[] }

/**
 * Adds a property without which Android 16 would ignore the app's orientation lock on tablets. Android 17 ignores both
 * the lock and this property.
 */
const withTabletOrientation: ConfigPlugin = (config) =>
  withAndroidManifest(config, (project) => {
    const application: Application = AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults)
    const name = 'android.window.PROPERTY_COMPAT_ALLOW_RESTRICTED_RESIZABILITY'
    application.property = [{ $: { 'android:name': name, 'android:value': 'true' } }]
    return project
  })

export default withTabletOrientation
