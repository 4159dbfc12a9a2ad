import { router } from 'expo-router'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { useAppDispatch } from '@/state/hooks'
import { setPendingEmailVerification } from '@/state/slices/persistedLocalDataSlice'

/** Whoever came from a series goes on watching first; the home screen asks them later. */
const watchingSources = ['video_player', 'playlist', 'episodeGate', 'series']

/** Asked at the moment: the tests of a viewer who has just come may arrive while they sign up. */
const isVerificationWanted = () =>
  getSafeABTestStatus('testEmailVerificationV2').isVariant ||
  getSafeABTestStatus('testEmailVerificationV3').payload?.withEmailVerification === true

/** Closes the screen; behind a new account the viewer is asked to prove the address, where that is wanted at all. */
export function useLeaveSignIn(source = '') {
  const dispatch = useAppDispatch()

  function close() {
    if (router.canGoBack()) router.back()
    else router.push('/')
  }

  function closeAfterSignUp() {
    close()
    if (!isVerificationWanted()) return
    if (watchingSources.includes(source)) dispatch(setPendingEmailVerification(true))
    else router.push({ pathname: '/verify-email', params: { source: 'sign-in' } })
  }

  return { close, closeAfterSignUp }
}
