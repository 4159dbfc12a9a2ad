import { type ConfigPlugin, IOSConfig, withXcodeProject } from 'expo/config-plugins'

const TARGET = 'ExpoWidgetsTarget'

/** Adds the app's privacy manifest to the widget extension, too, because Apple requires one in each part of an app. */
const withWidgetPrivacyManifest: ConfigPlugin = (config) =>
  withXcodeProject(config, (project) => {
    const { modResults: xcode, modRequest } = project
    const targetUuid = xcode.findTargetKey(TARGET)
    if (!targetUuid) throw new Error(`withWidgetPrivacyManifest: the project has no target ${TARGET}`)
    xcode.addBuildPhase([], 'PBXResourcesBuildPhase', 'Resources', targetUuid)
    IOSConfig.XcodeUtils.addResourceFileToGroup({
      filepath: `../${modRequest.projectName}/PrivacyInfo.xcprivacy`,
      groupName: TARGET,
      project: xcode,
      isBuildFile: true,
      targetUuid,
    })
    return project
  })

export default withWidgetPrivacyManifest
