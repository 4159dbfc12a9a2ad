import { router, useNavigation } from 'expo-router'
import { closeScreen } from '@/components/closeScreen'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { untilFlagsArrive } from '@/flags/unleashClient'
import { setPendingEmailVerification } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/** Viewers who signed in from the player return to it. The home screen asks them for the verification later. */
const playerSources = ['video_player', 'playlist', 'episodeGate', 'series']

const isVerificationEnabled = () =>
  getSafeABTestStatus('testEmailVerificationV2').isVariant ||
  getSafeABTestStatus('testEmailVerificationV3').payload?.withEmailVerification === true

/** Replaces the screen, because browsers mix up a back navigation and a push that follows immediately. */
function openVerificationSheet() {
  const sheet = { pathname: '/verify-email', params: { source: 'sign-in' } } as const
  if (router.canGoBack()) return router.replace(sheet)
  router.replace('/(tabs)')
  router.push(sheet)
}

/** After a sign-up, also asks the viewer to verify their email address, if an A/B test enables that. */
export function useLeaveSignIn(source = '') {
  const navigation = useNavigation()

  function close() {
    // The viewer can go back themselves during the sign-in.
    if (navigation.isFocused()) closeScreen()
  }

  function closeAfterSignUp() {
    const isAskedNow = navigation.isFocused() && !playerSources.includes(source) && isVerificationEnabled()
    if (isAskedNow) return openVerificationSheet()
    close()
    // The A/B tests of a new viewer may not have arrived yet.
    void untilFlagsArrive().then(() => {
      if (isVerificationEnabled()) store.dispatch(setPendingEmailVerification(true))
    })
  }

  return { close, closeAfterSignUp }
}
