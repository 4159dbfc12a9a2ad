import { Stack } from 'expo-router'
import { BackupBackButton } from '@/components/BackupBackButton'
import { shieldedScreen } from '@/components/TouchShield'
import { typography } from '@/components/typography'
import { useCommonScreenOptions } from '@/components/useCommonScreenOptions'
import { useSafeABTest } from '@/flags/useSafeABTest'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'

const settings: { name: string; titleKey: TextKey }[] = [
  { name: 'legal', titleKey: 'profile:legal' },
  { name: 'notifications', titleKey: 'profile:notifications' },
  { name: 'wallet', titleKey: 'profile:my_wallet' },
  { name: 'language', titleKey: 'profile:language' },
]
const histories: typeof settings = [
  { name: 'transaction-history', titleKey: 'profile:transaction_history' },
  { name: 'bonus-history', titleKey: 'profile:rewards_history' },
  { name: 'episodes-unlocked', titleKey: 'profile:episodes_unlocked' },
  { name: 'series-auto-unlock', titleKey: 'profile:series_on_auto_unlock' },
]

const wayToMore = { headerLeft: () => <BackupBackButton defaultTo="/more" /> }

export function MoreStack() {
  const { t } = useTranslation()
  const { options } = useCommonScreenOptions()
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  const headerTitleStyle = isVariant ? typography.h2.semibold : options.headerTitleStyle

  return (
    <Stack
      screenOptions={({ navigation }) => ({
        ...options,
        headerTitleStyle,
        ...(navigation.getState().index === 0 && wayToMore),
      })}
      screenLayout={shieldedScreen}
    >
      {/* It keeps its distances itself, so that its loader covers all of it. */}
      <Stack.Screen
        name="index"
        options={{
          headerShown: false,
          contentStyle: { backgroundColor: options.contentStyle.backgroundColor },
        }}
      />
      {settings.map(({ name, titleKey }) => (
        <Stack.Screen key={name} name={name} options={{ title: t(titleKey) }} />
      ))}
      {histories.map(({ name, titleKey }) => (
        <Stack.Screen
          key={name}
          name={name}
          options={{ title: t(titleKey), contentStyle: { ...options.contentStyle, paddingVertical: 0 } }}
        />
      ))}
    </Stack>
  )
}
