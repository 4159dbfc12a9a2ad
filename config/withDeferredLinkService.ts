import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { type ConfigPlugin, IOSConfig, withDangerousMod, withXcodeProject } from 'expo/config-plugins'

const FILE_NAME = 'branch.json'

function writeSettings(folder: string) {
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, FILE_NAME), '{ "deferInitForPluginRuntime": true }\n')
}

/**
 * Makes the SDK of Branch, the link service, start its session only when the app subscribes to links. Otherwise the SDK
 * also starts a session at the launch, and the app receives the launch link twice.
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
