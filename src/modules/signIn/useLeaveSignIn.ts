import { router } from 'expo-router'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppDispatch } from '@/state/hooks'
import { setPendingEmailVerification } from '@/state/slices/persistedLocalDataSlice'

/** Whoever came from a series goes on watching first; the home screen asks them later. */
const watchingSources = ['video_player', 'playlist', 'episodeGate', 'series']

/** Closes the screen; behind a new account the viewer is asked to prove the address, where that is wanted at all. */
export function useLeaveSignIn(source = '') {
  const dispatch = useAppDispatch()
  const { isVariant } = useSafeABTest('testEmailVerificationV2')
  const { payload } = useSafeABTest('testEmailVerificationV3')
  const isVerificationWanted = isVariant || payload?.withEmailVerification === true

  function close() {
    if (router.canGoBack()) router.back()
    else router.push('/')
  }

  function closeAfterSignUp() {
    close()
    if (!isVerificationWanted) return
    if (watchingSources.includes(source)) dispatch(setPendingEmailVerification(true))
    else router.push({ pathname: '/verify-email', params: { source: 'sign-in' } })
  }

  return { close, closeAfterSignUp }
}
