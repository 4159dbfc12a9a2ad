import { useEffect, useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { adjustService } from '@/modules/attribution'
import { copyText } from '@/platform/device/clipboard'
import { readHardware } from '@/platform/device/hardware'
import type { Hardware } from '@/platform/device/hardware.types'
import { alert } from '@/platform/ui/dialogs'
import { useAppSelector, useUser } from '@/state/hooks'
import { FIREBASE_PROJECT_ID, isIos } from '@/state/platformFacts'
import { selectStoreCountryCode } from '@/state/slices/persistedLocalDataSlice'
import { DevScrollView } from '../parts/DevScrollView'
import { showFailure } from '../parts/showFailure'
import { describeHardware } from './describeHardware'

type Line = { title: string; value?: string }

function useAdvertiserIds(): Line[] {
  const [ids, setIds] = useState<{ adId?: string; platformAdId: string; idfv?: string }>({ platformAdId: '' })
  useEffect(() => void adjustService.getAdvertiserData().then(setIds, () => {}), [])
  return [
    { title: 'Ad ID', value: ids.adId ?? '' },
    { title: `Platform Ad ID (${isIos ? 'IDFA' : 'GoogleAdId'})`, value: ids.platformAdId },
    ...(isIos ? [{ title: 'IDFV', value: ids.idfv ?? '' }] : []),
  ]
}

function useHardware() {
  const [hardware, setHardware] = useState<Hardware>({})
  useEffect(() => void readHardware().then(setHardware, () => {}), [])
  return describeHardware(hardware)
}

function useLines(): Line[] {
  const { userId, isFirstInstall, expoPushToken } = useUser()
  const { width, height } = useWindowDimensions()
  const { deviceId, deviceBrand, deviceModel, osName, systemVersion, appVersionFull } = cachedDeviceInfo
  return [
    { title: 'Firebase Project ID', value: FIREBASE_PROJECT_ID },
    { title: 'User ID', value: userId },
    { title: 'Store Country', value: String(useAppSelector(selectStoreCountryCode)) },
    { title: 'Device ID', value: deviceId },
    ...useAdvertiserIds(),
    { title: 'User Is First Install', value: String(isFirstInstall) },
    { title: 'Model', value: `${deviceBrand} ${deviceModel}` },
    { title: 'System Version', value: `${osName} ${systemVersion}` },
    { title: 'App Version', value: appVersionFull },
    { title: 'Window Width x Height', value: `${Math.round(width)} x ${Math.round(height)}` },
    ...useHardware(),
    { title: 'Expo Push Token', value: expoPushToken || undefined },
  ]
}

export function UserInfo() {
  const lines = useLines()

  async function copy() {
    try {
      await copyText(JSON.stringify(lines))
      alert('Data copied to clipboard')
    } catch (error) {
      showFailure(error)
    }
  }

  return (
    <DevScrollView gap={8}>
      {lines.map(({ title, value }) => (
        <Text key={title} size="sm" selectable>
          <Text weight="bold" color={colors.dark.accent.secondary}>{`${title}: `}</Text>
          {value}
        </Text>
      ))}
      <Button text="Copy Data" onPress={copy} />
    </DevScrollView>
  )
}
