import { BlurView } from 'expo-blur'
import { LinearGradient } from 'expo-linear-gradient'
import { useRef, useState } from 'react'
import { Modal, StyleSheet, type TextStyle, View } from 'react-native'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors as appColors } from '@/components/colors'
import { useAppCover, useAppModal } from '@/components/modals'
import { openOutside } from '@/components/openOutside'
import { Picture } from '@/components/Picture'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { TouchShield, tapTracker } from '@/components/TouchShield'
import { isConsentKnown } from '@/consent/mayTrack'
import { doesSplashCoverModals, hideSplash } from '@/platform/launch/splash'
import { acceptAllConsent } from '@/platform/services/consentSdk'
import { appSpecificData } from '@/state/configuration'
import { useAppSelector } from '@/state/hooks'
import {
  dismissConsentBanner,
  everythingAllowed,
  oneTrustIsEnabledSelector,
  oneTrustShowConsentBannerSelector,
  setConsentFlowCompleted,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { getOneTrustBannerStyles } from './bannerStyles'
import { customize, openPreferenceCenter } from './preferenceCenterFlow'

const { termsOfServiceUrl, privacyPolicyUrl } = appSpecificData

async function acceptAll() {
  await acceptAllConsent()
  // Update the preferences immediately. The consent service reports this choice with a delay, and may report an earlier
  // refusal before it.
  store.dispatch(updatePreferences(everythingAllowed))
  store.dispatch(dismissConsentBanner())
  store.dispatch(setConsentFlowCompleted(true))
}

export function OneTrustConsentBanner() {
  const { t } = useTranslation()
  const isEnabled = useAppSelector(oneTrustIsEnabledSelector)
  const isDue = useAppSelector(oneTrustShowConsentBannerSelector)
  const isVisible = useAppModal(isEnabled && isDue)
  // Pauses clips while the app is hidden behind the splash screen, this banner or the preference center.
  useAppCover(!useAppSelector(isConsentKnown))
  return (
    <>
      <Modal
        transparent
        statusBarTranslucent
        animationType="fade"
        visible={isVisible}
        onShow={() => doesSplashCoverModals() && void hideSplash()}
        onDismiss={openPreferenceCenter}
        aria-label={t('onetrust:your_privacy_matters')}
      >
        <SplashCopy />
        <Card />
      </Modal>
      <TouchShield key={String(isVisible)} />
    </>
  )
}

function Card() {
  const { t } = useTranslation()
  const [{ colors, card, text, blur, layers }] = useState(getOneTrustBannerStyles)
  const isAnswered = useRef(false)

  async function submit(saveAnswer: () => Promise<void>) {
    if (isAnswered.current) return
    isAnswered.current = true
    // Let the viewer try again if saving their answer fails.
    await saveAnswer().catch(() => {
      isAnswered.current = false
    })
  }

  const content = (
    <>
      {layers.map((layer) => (
        <LinearGradient
          key={layer[0]}
          colors={layer}
          style={[StyleSheet.absoluteFill, { borderRadius: card.borderRadius }]}
        />
      ))}
      <Box padding={8}>
        <Text size="xl" weight="bold" role="heading" color={colors.titleColor} marginBottom={4}>
          {t('onetrust:your_privacy_matters')}
        </Text>
        <Text {...text} color={colors.descriptionColor} marginBottom={10}>
          {t('onetrust:onetrust_description')}
        </Text>
        <Box flexDirection="row" flexWrap="wrap" alignItems="center" marginBottom={10}>
          <PageLink
            label={t('onetrust:terms_of_service')}
            url={termsOfServiceUrl}
            style={{ ...text, color: colors.linkColor }}
          />
          <Text {...text} color={colors.dividerColor} aria-hidden>
            {'  /  '}
          </Text>
          <PageLink
            label={t('onetrust:privacy_policy')}
            url={privacyPolicyUrl}
            style={{ ...text, color: colors.linkColor }}
          />
        </Box>
        <Button
          text={t('onetrust:accept_all')}
          color={colors.buttonBackground}
          borderRadius={100}
          onPress={() => submit(acceptAll)}
        />
        <PressableOpacity hitSlop={8} style={styles.customize} onPress={() => submit(customize)}>
          <Text weight="semibold" textAlign="center" color={colors.customizeTextColor} selectable={false}>
            {t('onetrust:customize')}
          </Text>
        </PressableOpacity>
      </Box>
    </>
  )

  return (
    // Browsers render a modal outside the root view, so it needs its own `tapTracker`. With `tabIndex`, this view gets the
    // focus instead of the first link.
    <View {...tapTracker} tabIndex={-1} style={[styles.overlay, { backgroundColor: colors.overlay }]}>
      {blur ? (
        <BlurView {...blur} style={[card, styles.clipped]}>
          {content}
        </BlurView>
      ) : (
        <View style={card}>{content}</View>
      )}
    </View>
  )
}

const PageLink = ({ label, url, style }: { label: string; url: string; style: TextStyle }) => (
  <PressableOpacity hitSlop={8} role="link" onPress={() => openOutside(url)}>
    <Text {...style} textDecorationLine="underline" selectable={false}>
      {label}
    </Text>
  </PressableOpacity>
)

/**
 * A copy of the splash screen, shown behind the banner. On Android the real one would cover the banner, so it is
 * hidden.
 */
function SplashCopy() {
  const [isNeeded] = useState(doesSplashCoverModals)
  if (!isNeeded) return null
  return (
    <View style={[StyleSheet.absoluteFill, styles.splash]}>
      <Picture source={require('@/assets/images/splash.png')} style={styles.logo} />
    </View>
  )
}

const styles = StyleSheet.create({
  overlay: { flex: 1, alignItems: 'center', justifyContent: 'center', outlineWidth: 0 },
  clipped: { overflow: 'hidden' },
  customize: { marginTop: 8, paddingVertical: 12 },
  splash: { alignItems: 'center', justifyContent: 'center', backgroundColor: appColors.dark.background },
  logo: { width: 160, height: 160 },
})
