import { router, useNavigation } from 'expo-router'
import { closeScreen } from '@/components/closeScreen'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { untilFlagsArrive } from '@/flags/unleashClient'
import { setPendingEmailVerification } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/**
 * Values of `source` if the sign-in was opened from the player. These viewers return to the player after a sign-up, and
 * the home screen asks them to verify their email address later.
 */
const playerSources = ['video_player', 'playlist', 'episodeGate', 'series']

const isVerificationEnabled = () =>
  getSafeABTestStatus('testEmailVerificationV2').isVariant ||
  getSafeABTestStatus('testEmailVerificationV3').payload?.withEmailVerification === true

/**
 * Replaces the sign-in screen instead of closing it first, because browsers mix up a back navigation and a push that
 * follows immediately.
 */
function openVerificationSheet() {
  const sheet = { pathname: '/verify-email', params: { source: 'sign-in' } } as const
  if (router.canGoBack()) return router.replace(sheet)
  router.replace('/(tabs)')
  router.push(sheet)
}

/**
 * Returns functions that close the sign-in screen. After a sign-up, the viewer is also asked to verify their email
 * address, if an A/B test enables that.
 */
export function useLeaveSignIn(source = '') {
  const navigation = useNavigation()

  function close() {
    // Do nothing if the viewer has left the screen during the sign-in.
    if (navigation.isFocused()) closeScreen()
  }

  function closeAfterSignUp() {
    const isAskedNow = navigation.isFocused() && !playerSources.includes(source) && isVerificationEnabled()
    if (isAskedNow) return openVerificationSheet()
    close()
    // Check again when the new viewer's flags have loaded, because they can enable the verification.
    void untilFlagsArrive().then(() => {
      if (isVerificationEnabled()) store.dispatch(setPendingEmailVerification(true))
    })
  }

  return { close, closeAfterSignUp }
}
