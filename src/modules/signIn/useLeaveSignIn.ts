import { router, useNavigation } from 'expo-router'
import { closeScreen } from '@/components/closeScreen'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { untilFlagsArrive } from '@/flags/unleashClient'
import { setPendingEmailVerification } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/** Whoever came from a series goes on watching first; the home screen asks them later. */
const watchingSources = ['video_player', 'playlist', 'episodeGate', 'series']

const isVerificationWanted = () =>
  getSafeABTestStatus('testEmailVerificationV2').isVariant ||
  getSafeABTestStatus('testEmailVerificationV3').payload?.withEmailVerification === true

/** In place of the screen: a browser's history mixes up a way back and one forward in the same breath. */
function askForVerification() {
  const sheet = { pathname: '/verify-email', params: { source: 'sign-in' } } as const
  if (router.canGoBack()) return router.replace(sheet)
  router.replace('/(tabs)')
  router.push(sheet)
}

/** Closes the screen; behind a new account the viewer is asked to prove the address, where that is wanted at all. */
export function useLeaveSignIn(source = '') {
  const navigation = useNavigation()

  /** The viewer may have gone back by themselves while they were being signed in. */
  function close() {
    if (navigation.isFocused()) closeScreen()
  }

  function closeAfterSignUp() {
    const isAskedNow = navigation.isFocused() && !watchingSources.includes(source) && isVerificationWanted()
    if (isAskedNow) return askForVerification()
    close()
    // The tests of a viewer who has just come may still be on their way.
    void untilFlagsArrive().then(() => {
      if (isVerificationWanted()) store.dispatch(setPendingEmailVerification(true))
    })
  }

  return { close, closeAfterSignUp }
}
