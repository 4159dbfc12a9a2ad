import { router } from 'expo-router'
import { Platform } from 'react-native'
import { colors } from '@/components/colors'
import { Divider } from '@/components/Divider'
import { Text } from '@/components/Text'
import { useAppSelector } from '@/state/hooks'
import {
  clearRateUsModalResponse,
  resetRateUsModalState,
  setRateUsModalTimestamp,
} from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { ButtonV2 } from '@/ui-kit'
import { DevScrollView } from '../parts/DevScrollView'

const DAY = 86_400_000

const moves = [
  { days: 5, effect: 'iOS: blocked' },
  { days: 8, effect: 'iOS: allowed' },
  { days: 31, effect: 'Android: allowed' },
  { days: 366, effect: 'iOS: resets yearly count' },
]

/** Lists when the rating prompt was shown, and lets testers move these dates into the past. */
export function RateUsDebug() {
  const { responseReceived, shownCount, lastShownTimestamp, showHistory } = useAppSelector(
    (state) => state.persistedLocalData.rateUsModalInfo,
  )
  const now = Date.now()
  const lastShown =
    lastShownTimestamp === null ? 'Never' : `${Math.floor((now - lastShownTimestamp) / DAY)} days ago`

  const actions: [string, () => void][] = [
    ['Show Rate Us Modal', () => router.push({ pathname: '/rate-us', params: { source: 'debug' } })],
    ['Clear Response (test again)', () => store.dispatch(clearRateUsModalResponse())],
    ['Reset All State', () => store.dispatch(resetRateUsModalState())],
    ...moves.map(({ days, effect }): [string, () => void] => [
      `Set Last Shown: ${days} days ago (${effect})`,
      () => store.dispatch(setRateUsModalTimestamp(Date.now() - days * DAY)),
    ]),
  ]

  return (
    <DevScrollView gap={8}>
      <Text weight="bold" role="heading">
        Current State
      </Text>
      <Text>{`Platform: ${Platform.OS.toUpperCase()}`}</Text>
      <Text>{`Responded: ${responseReceived ? 'YES' : 'NO'}`}</Text>
      <Text>{`Times Shown: ${shownCount}`}</Text>
      <Text>{`Last Shown: ${lastShown}`}</Text>
      <Text>
        {`Shows in Last Year (iOS): ${showHistory.filter((shownAt) => shownAt > now - 365 * DAY).length}`}
      </Text>
      <Divider color={colors.dark.white} />
      <Text weight="bold" role="heading">
        Actions
      </Text>
      {actions.map(([label, act]) => (
        <ButtonV2 key={label} size="$sm" paddingHorizontal="$1" onPress={act}>
          {label}
        </ButtonV2>
      ))}
    </DevScrollView>
  )
}
