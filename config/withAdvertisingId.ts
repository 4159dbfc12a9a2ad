import { type ConfigPlugin, withAppBuildGradle } from 'expo/config-plugins'

/** Adds the library with which the SDK of Adjust, the attribution service, reads Google's advertising ID. */
const withAdvertisingId: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (project) => {
    project.modResults.contents += `
dependencies { implementation("com.google.android.gms:play-services-ads-identifier:18.1.0") }
`
    return project
  })

export default withAdvertisingId
