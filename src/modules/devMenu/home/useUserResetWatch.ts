import { useEffect, useEffectEvent, useRef } from 'react'
import { alert } from '@/platform/ui/dialogs'
import { useAppSelector, useUser } from '@/state/hooks'
import { setUserIdManuallyChangedTo } from '@/state/slices/persistedLocalDataSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'

/** Tells the tester who has come after a sign-out: a new user, or the one of their choice. */
export function useUserResetWatch(onConfirmed: () => void) {
  const { userId } = useUser()
  const target = useAppSelector((state) => state.persistedLocalData.userIdManuallyChangedTo)
  /** While there is no user: with the one who is to come, if a tester has chosen them. */
  const reset = useRef<{ target?: string }>(undefined)

  const tell = useEffectEvent(async (isSwitched: boolean) => {
    store.dispatch(setUserIdManuallyChangedTo(undefined))
    const secureTarget = await secureStorage.get('userIdManuallyChangedTo')
    if (isSwitched || secureTarget) {
      alert('You have hacked into an existing user', 'Remember: with great power comes great responsiblity', [
        { text: 'I will treat my powers with respect', onPress: onConfirmed },
      ])
    } else {
      alert('User data cleared!', '', [{ text: 'OK', onPress: onConfirmed }])
    }
    await secureStorage.remove('userIdManuallyChangedTo')
  })

  useEffect(() => {
    if (!userId) {
      // A way back has cleared its target by the time the user is there.
      reset.current = { target: target ?? reset.current?.target }
    } else if (reset.current) {
      const isSwitched = Boolean(target) || userId === reset.current.target
      reset.current = undefined
      void tell(isSwitched)
    }
  }, [userId, target])
}
