import { useEffect, useEffectEvent, useRef } from 'react'
import { alert } from '@/platform/ui/dialogs'
import { useAppSelector, useUser } from '@/state/hooks'
import { setUserIdManuallyChangedTo } from '@/state/slices/persistedLocalDataSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'

/** After a sign-out, shows whether the app has signed in a new user or the user whom the tester has chosen. */
export function useUserResetWatch(onConfirmed: () => void) {
  const { userId } = useUser()
  const target = useAppSelector((state) => state.persistedLocalData.userIdManuallyChangedTo)
  /** Set while no user is signed in. `target` is the id of the user whom the tester has chosen, if any. */
  const reset = useRef<{ target?: string }>(undefined)

  const showResult = useEffectEvent(async (isSwitched: boolean) => {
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
      // `restoreUser` can remove the id from the store before the user has signed in, so remember it here.
      reset.current = { target: target ?? reset.current?.target }
    } else if (reset.current) {
      const isSwitched = Boolean(target) || userId === reset.current.target
      reset.current = undefined
      void showResult(isSwitched)
    }
  }, [userId, target])
}
