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
import { onNextTouch, TouchShield, tapTracker } from '@/components/TouchShield'
import { isConsentKnown } from '@/consent/consentServiceRequirements'
import { consentCategories } from '@/consent/consentStatus'
import { doesSplashCoverModals, hideSplash } from '@/platform/launch/splash'
import {
  acceptAllConsent,
  declineAllConsent,
  showPreferenceCenterUI,
  subscribePreferenceCenterActions,
} from '@/platform/services/consentSdk'
import { appSpecificData } from '@/state/configuration'
import { useAppSelector } from '@/state/hooks'
import { isIos } from '@/state/platformFacts'
import {
  dismissConsentBanner,
  OneTrustConsentStatus,
  oneTrustIsEnabledSelector,
  oneTrustShowConsentBannerSelector,
  setConsentFlowCompleted,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { getOneTrustBannerStyles } from './bannerStyles'

/**
 * On Android and in browsers, the preference center opens after this delay, so that the banner can fade out first. On
 * iOS it can't open until the banner has closed, so it opens in the banner's `onDismiss`.
 */
const PREFERENCE_CENTER_DELAY_MS = 200
/**
 * After this delay the preference center covers the app. The next touch in the app then means that the viewer has
 * closed the preference center.
 */
const PREFERENCE_CENTER_OPEN_MS = 1500

const { termsOfServiceUrl, privacyPolicyUrl } = appSpecificData
const { NOT_YET_GATHERED, DENIED, GIVEN } = OneTrustConsentStatus

async function acceptAll() {
  await acceptAllConsent()
  // Update the preferences immediately. The consent service reports this choice with a delay, and may report an earlier
  // refusal before it.
  store.dispatch(updatePreferences(Object.fromEntries(consentCategories.map((name) => [name, GIVEN]))))
  store.dispatch(dismissConsentBanner())
  store.dispatch(setConsentFlowCompleted(true))
}

let shouldOpenPreferenceCenter = false

function openPreferenceCenter() {
  if (shouldOpenPreferenceCenter) showPreferenceCenterUI()
  shouldOpenPreferenceCenter = false
}

/**
 * Marks the undecided categories as denied. The consent service only reports changes, and a refusal doesn't change a
 * category that was never allowed.
 */
function denyUndecided() {
  const { preferences } = store.getState().oneTrust
  const undecided = consentCategories.filter((name) => preferences[name] === NOT_YET_GATHERED)
  store.dispatch(updatePreferences(Object.fromEntries(undecided.map((name) => [name, DENIED]))))
}

/** Denies all categories, and then opens the preference center, where the viewer can allow some of them. */
async function customize() {
  await declineAllConsent()
  denyUndecided()
  shouldOpenPreferenceCenter = true
  // The viewer may have completed the consent flow with an earlier banner, so start it again.
  store.dispatch(setConsentFlowCompleted(false))
  store.dispatch(dismissConsentBanner())
  let isFinished = false
  const finish = () => {
    if (isFinished) return
    isFinished = true
    unsubscribe()
    store.dispatch(setConsentFlowCompleted(true))
  }
  const unsubscribe = subscribePreferenceCenterActions(finish)
  if (!isIos) setTimeout(openPreferenceCenter, PREFERENCE_CENTER_DELAY_MS)
  // The SDK doesn't report when the viewer closes the preference center without a change, so wait for the next touch in
  // the app instead.
  setTimeout(() => onNextTouch(finish), PREFERENCE_CENTER_OPEN_MS)
}

export function OneTrustConsentBanner() {
  const { t } = useTranslation()
  const isEnabled = useAppSelector(oneTrustIsEnabledSelector)
  const isDue = useAppSelector(oneTrustShowConsentBannerSelector)
  const isVisible = useAppModal(isEnabled && isDue)
  // Pauses clips while the app is hidden behind the splash screen, this banner or the preference center.
  useAppCover(!useAppSelector(isConsentKnown) || isDue)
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
