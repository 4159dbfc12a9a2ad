import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins'

const { addMetaDataItemToMainApplication, getMainApplicationOrThrow } = AndroidConfig.Manifest

/**
 * Makes Android show notifications of Iterable, the CRM, with the same icon, colour and channel name as the app's own.
 */
const withCrmNotificationStyle: ConfigPlugin = (config) =>
  withAndroidManifest(config, (project) => {
    const application = getMainApplicationOrThrow(project.modResults)
    const style = {
      icon: ['@drawable/notification_icon', 'resource'],
      color: ['@color/notification_icon_color', 'resource'],
      channel_name: [config.name, 'value'],
    } as const
    for (const [name, [value, type]] of Object.entries(style))
      addMetaDataItemToMainApplication(application, `iterable_notification_${name}`, value, type)
    return project
  })

export default withCrmNotificationStyle
