import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins'

const { addMetaDataItemToMainApplication, getMainApplicationOrThrow } = AndroidConfig.Manifest

/** Gives the CRM's notifications on Android the icon, colour and channel name of the app's own ones. */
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
