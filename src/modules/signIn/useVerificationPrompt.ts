import { router } from 'expo-router'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppDispatch } from '@/state/hooks'
import { setPendingEmailVerification } from '@/state/slices/persistedLocalDataSlice'

/** Whoever came from a series goes on watching first; the home screen asks them later. */
const watchingSources = ['video_player', 'playlist', 'episodeGate', 'series']

/** Asks a new account to prove its address, where that is wanted at all. */
export function useVerificationPrompt(source: string | undefined) {
  const dispatch = useAppDispatch()
  const { isVariant } = useSafeABTest('testEmailVerificationV2')
  const { payload } = useSafeABTest('testEmailVerificationV3')
  const isWanted = isVariant || payload?.withEmailVerification === true

  return () => {
    if (!isWanted) return
    if (source && watchingSources.includes(source)) dispatch(setPendingEmailVerification(true))
    else router.push({ pathname: '/verify-email', params: { source: 'sign-in' } })
  }
}
