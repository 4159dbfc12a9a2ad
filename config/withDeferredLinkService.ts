import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { type ConfigPlugin, IOSConfig, withXcodeProject } from 'expo/config-plugins'

/**
 * Lets the link service's SDK start its session only when the app listens. Otherwise it starts earlier as well, and
 * reports a link that launches the app twice.
 */
const withDeferredLinkService: ConfigPlugin = (config) =>
  withXcodeProject(config, (project) => {
    const { platformProjectRoot, projectName = '' } = project.modRequest
    const filepath = `${projectName}/branch.json`
    writeFileSync(join(platformProjectRoot, filepath), '{ "deferInitForPluginRuntime": true }\n')
    IOSConfig.XcodeUtils.addResourceFileToGroup({
      filepath,
      groupName: projectName,
      project: project.modResults,
      isBuildFile: true,
    })
    return project
  })

export default withDeferredLinkService
