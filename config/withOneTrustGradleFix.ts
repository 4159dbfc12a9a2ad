import { type ConfigPlugin, withProjectBuildGradle } from 'expo/config-plugins'

/** Workaround: react-native-onetrust-cmp 202506.1.0 reads a property that Gradle 9 has removed. */
const withOneTrustGradleFix: ConfigPlugin = (config) =>
  withProjectBuildGradle(config, (project) => {
    project.modResults.contents += `
subprojects {
  tasks.withType(JavaCompile).configureEach { ext.destinationDir = destinationDirectory }
}
`
    return project
  })

export default withOneTrustGradleFix
