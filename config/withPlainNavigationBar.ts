import { AndroidConfig, type ConfigPlugin, withAndroidStyles } from 'expo/config-plugins'

const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles

/** Removes the nearly white bar that Android draws behind its three navigation buttons if the system theme is light. */
const withPlainNavigationBar: ConfigPlugin = (config) =>
  withAndroidStyles(config, (project) => {
    project.modResults = assignStylesValue(project.modResults, {
      add: true,
      parent: getAppThemeGroup(),
      name: 'android:enforceNavigationBarContrast',
      value: 'false',
      targetApi: '29',
    })
    return project
  })

export default withPlainNavigationBar
