import { type ConfigPlugin, withEntitlementsPlist } from 'expo/config-plugins'

/** Uses Apple's production push service in every build but local ones. expo-widgets asks for the test service in all. */
const withPushEnvironment: ConfigPlugin = (config) =>
  withEntitlementsPlist(config, (project) => {
    const isLocal = project.extra?.environment === 'local'
    project.modResults['aps-environment'] = isLocal ? 'development' : 'production'
    return project
  })

export default withPushEnvironment
