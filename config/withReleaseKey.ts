import { type ConfigPlugin, withAppBuildGradle } from 'expo/config-plugins'

/** Signs Android releases with a key from environment variables, so that the repository contains no secrets. */
const withReleaseKey: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (project) => {
    project.modResults.contents += `
if (System.getenv("ANDROID_KEYSTORE")) {
  android.signingConfigs {
    release {
      storeFile file(System.getenv("ANDROID_KEYSTORE"))
      storePassword System.getenv("ANDROID_KEYSTORE_PASSWORD")
      keyAlias System.getenv("ANDROID_KEY_ALIAS")
      keyPassword System.getenv("ANDROID_KEY_PASSWORD") ?: System.getenv("ANDROID_KEYSTORE_PASSWORD")
    }
  }
  android.buildTypes.release.signingConfig = android.signingConfigs.release
}
`
    return project
  })

export default withReleaseKey
