import { type ConfigPlugin, withEntitlementsPlist } from 'expo/config-plugins'

/**
 * Selects Apple's production service for pushes, except in local builds. Workaround: expo-widgets 57.0.28 selects the
 * test service in every build.
 */
const withPushEnvironment: ConfigPlugin = (config) =>
  withEntitlementsPlist(config, (project) => {
    const isLocal = project.extra?.environment === 'local'
    project.modResults['aps-environment'] = isLocal ? 'development' : 'production'
    return project
  })

export default withPushEnvironment
