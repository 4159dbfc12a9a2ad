import { router, useFocusEffect } from 'expo-router'
import { useCallback } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { colors, spacing } from '@/components/colors'
import { FullScreenLoader } from '@/components/FullScreenLoader'
import { MenuOption } from '@/components/MenuOption'
import { Text } from '@/components/Text'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { useSidePadding } from '@/components/window'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useSafeFlag } from '@/flags/useSafeFlag'
import { WalletPreview } from '@/modules/coins'
import { DevMenuGate } from '@/modules/devMenuGate'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { DailyPuzzleOption } from './DailyPuzzleOption'
import { openCustomerSupport } from './openCustomerSupport'
import { SignInToSection } from './SignInToSection'
import { UserIdentitySection } from './UserIdentitySection'
import { useLeaving } from './useLeaving'

/** In lower windows, the account section would cover most of the menu, so it scrolls with the menu. */
const MIN_WINDOW_HEIGHT_FOR_FIXED_ACCOUNT = 500

export function More() {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  const sidePadding = useSidePadding()
  const isLow = useWindowDimensions().height < MIN_WINDOW_HEIGHT_FOR_FIXED_ACCOUNT
  const { userId, displayName, photoURL, hasProviderIdentity } = useUser()
  const { isVariant: hasNewFonts } = useSafeABTest('testUpdateFontsAndSpacing')
  const canCreateAccount = useSafeFlag('featureCreateAccount')
  const canDeleteAccount = useSafeFlag('featureDeleteAccount')
  const { isSigningOut, isDeleting, handleLogout, handleDeleteAccount } = useLeaving()

  const refreshWallet = useCallback(() => {
    // On the first visit, the wallet is already being fetched. Don't cancel that request.
    void queryClient.invalidateQueries(queryKeys.wallet.get(userId), { cancelRefetch: false })
  }, [userId])
  useFocusEffect(refreshWallet)
  // Bonus coins may have expired, and other devices may have spent coins.
  useReturnToForeground(refreshWallet)

  const account = hasProviderIdentity ? (
    <UserIdentitySection displayName={displayName} photoURL={photoURL} handleLogout={handleLogout} />
  ) : (
    canCreateAccount && <SignInToSection />
  )
  return (
    <View
      style={[
        styles.screen,
        { paddingTop: top + SCREEN_PADDING, paddingHorizontal: sidePadding - SCREEN_PADDING },
      ]}
    >
      <DevMenuGate containerStyle={styles.title}>
        <Text {...(hasNewFonts ? newTitle : title)} role="heading">
          {t('more')}
        </Text>
      </DevMenuGate>
      <ScrollView
        showsVerticalScrollIndicator={false}
        style={styles.fill}
        contentContainerStyle={styles.options}
      >
        <WalletPreview />
        <DailyPuzzleOption />
        <MenuOption
          label={t('profile:contact_support')}
          icon="help-circle"
          openRemoteUrl
          onPress={() => openCustomerSupport(userId)}
        />
        <MenuOption
          label={t('profile:notifications')}
          icon="bell"
          hasRightChevron
          onPress={() => router.push('/more/notifications')}
        />
        <MenuOption
          label={t('profile:language')}
          icon="globe"
          hasRightChevron
          onPress={() => router.push('/more/language')}
        />
        <MenuOption
          label={t('profile:legal')}
          icon="file-text"
          hasRightChevron
          onPress={() => router.push('/more/legal')}
        />
        {canDeleteAccount && hasProviderIdentity && (
          <MenuOption
            label={t('profile:delete_account')}
            icon="x-circle"
            isLoading={isDeleting}
            onPress={handleDeleteAccount}
          />
        )}
        <Text size="xs" textAlign="center" color={colors.dark.mutedText}>
          {`${t('profile:version')} ${cachedDeviceInfo.appVersion}`}
        </Text>
        {isLow && <View style={styles.account}>{account}</View>}
      </ScrollView>
      {!isLow && account}
      {isSigningOut && <FullScreenLoader />}
    </View>
  )
}

const title = { size: 'xl', weight: 'bold' } as const
const newTitle = { size: 'h1', weight: 'semibold' } as const

const styles = StyleSheet.create({
  screen: { flex: 1 },
  title: { marginHorizontal: SCREEN_PADDING },
  fill: { flex: 1 },
  account: { marginHorizontal: -SCREEN_PADDING },
  options: { gap: spacing.lg, padding: SCREEN_PADDING },
})
