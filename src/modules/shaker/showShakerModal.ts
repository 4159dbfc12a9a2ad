import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { copyText } from '@/platform/device/clipboard'
import { alert } from '@/platform/ui/dialogs'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

/** Shows a dialog with data that the support team needs. Resolves when the viewer has closed it. */
export function showShakerModal(userId: string) {
  const { appVersionFull: version, deviceId } = cachedDeviceInfo
  const { adId = '' } = store.getState().persistedLocalData.adData
  const message = [`version:${version}`, `userId:${userId}`, `deviceId:${deviceId}`, `adId:${adId}`]
  return new Promise<void>((resolve) =>
    alert(i18n.t('shaker:contact_support'), message.join('\n'), [
      { text: i18n.t('ui:dismiss'), style: 'cancel', onPress: () => resolve() },
      {
        text: i18n.t('shaker:copy_data'),
        onPress() {
          copyText(JSON.stringify({ userId, deviceId, version })).catch(() => {
            // Ignore the error, because some browsers don't allow copying.
          })
          resolve()
        },
      },
    ]),
  )
}
