import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { type ConfigPlugin, IOSConfig, withDangerousMod, withXcodeProject } from 'expo/config-plugins'

const FILE_NAME = 'branch.json'

function writeSettings(folder: string) {
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, FILE_NAME), '{ "deferInitForPluginRuntime": true }\n')
}

/**
 * Lets the link service's SDK start its session only when the app listens. Otherwise it starts earlier as well, and
 * reports a link that launches the app twice.
 */
const withDeferredLinkService: ConfigPlugin = (config) =>
  withDangerousMod(
    withXcodeProject(config, (project) => {
      const { platformProjectRoot, projectName = '' } = project.modRequest
      writeSettings(join(platformProjectRoot, projectName))
      IOSConfig.XcodeUtils.addResourceFileToGroup({
        filepath: `${projectName}/${FILE_NAME}`,
        groupName: projectName,
        project: project.modResults,
        isBuildFile: true,
      })
      return project
    }),
    [
      'android',
      (project) => {
        writeSettings(join(project.modRequest.platformProjectRoot, 'app/src/main/assets'))
        return project
      },
    ],
  )

export default withDeferredLinkService
