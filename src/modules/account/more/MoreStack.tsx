import { type Href, Stack } from 'expo-router'
import { BackupBackButton } from '@/components/BackupBackButton'
import { shieldedScreen } from '@/components/TouchShield'
import { typography } from '@/components/typography'
import { useCommonScreenOptions } from '@/components/useCommonScreenOptions'
import { useSafeABTest } from '@/flags/useSafeABTest'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'

type Pathname = Extract<Href, { pathname: string }>['pathname']
type PageName = Pathname extends infer Path ? (Path extends `/more/${infer Name}` ? Name : never) : never

/** The pages of the "More" tab. A new route file in `app/(tabs)/more` needs a row here. */
const pages: Record<PageName, { titleKey: TextKey; isList?: true }> = {
  legal: { titleKey: 'profile:legal' },
  notifications: { titleKey: 'profile:notifications' },
  wallet: { titleKey: 'profile:my_wallet' },
  language: { titleKey: 'profile:language' },
  'transaction-history': { titleKey: 'profile:transaction_history', isList: true },
  'bonus-history': { titleKey: 'profile:rewards_history', isList: true },
  'episodes-unlocked': { titleKey: 'profile:episodes_unlocked', isList: true },
  'series-auto-unlock': { titleKey: 'profile:series_on_auto_unlock', isList: true },
}

const backToMore = { headerLeft: () => <BackupBackButton defaultTo="/more" /> }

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
        ...(navigation.getState().index === 0 && backToMore),
      })}
      screenLayout={shieldedScreen}
    >
      {/* The menu has no padding, so that its loader covers the whole screen. */}
      <Stack.Screen
        name="index"
        options={{
          headerShown: false,
          contentStyle: { backgroundColor: options.contentStyle.backgroundColor },
        }}
      />
      {Object.entries(pages).map(([name, { titleKey, isList }]) => (
        <Stack.Screen
          key={name}
          name={name}
          options={{
            title: t(titleKey),
            // Lists have no vertical padding, because they scroll to the edges of the screen.
            ...(isList && { contentStyle: { ...options.contentStyle, paddingVertical: 0 } }),
          }}
        />
      ))}
    </Stack>
  )
}
