import { useRef, useState } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { alert } from '@/platform/ui/dialogs'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'
import type { TextKey } from '@/texts/keys'
import { deleteAccount, handleSignOut } from '../signOut'

const showError = (error: unknown) =>
  alert(i18n.t('authentication:sign_out_failed'), error instanceof Error ? error.message : '')

export function useLeaving() {
  const [isSigningOut, setIsSigningOut] = useState(false)
  const [isDeleting, setIsDeleting] = useState(false)
  const isLeaving = useRef(false)

  function confirm(titleKey: TextKey, leave: () => Promise<void>, style?: 'destructive') {
    const { userId } = store.getState().user
    async function onYes() {
      // A double tap can open two dialogs. The second answer must not sign out the next viewer.
      if (isLeaving.current || store.getState().user.userId !== userId) return
      isLeaving.current = true
      await leave()
      isLeaving.current = false
    }
    alert(i18n.t(titleKey), '', [
      { text: i18n.t('common:yes'), style, onPress: onYes },
      { text: i18n.t('common:no'), style: 'cancel' },
    ])
  }

  async function signOut() {
    setIsSigningOut(true)
    try {
      await handleSignOut()
    } catch (error) {
      const extra = { message: 'Failed to logout user' }
      // `sendErrorToSentry` recognizes a lost connection by the original message, not by the translated one.
      const { cause = error } = error as Error
      sendErrorToSentry({ name: 'LogoutError', error: cause, context: { extra } })
      showError(error)
    }
    setIsSigningOut(false)
  }

  async function removeAccount() {
    setIsDeleting(true)
    try {
      await deleteAccount()
      alert(i18n.t('profile:account_to_be_deleted'))
    } catch (error) {
      showError(error)
    }
    setIsDeleting(false)
  }

  return {
    isSigningOut,
    isDeleting,
    handleLogout: () => confirm('authentication:are_you_sure_sign_out', signOut),
    handleDeleteAccount: () => confirm('profile:are_you_sure_delete_account', removeAccount, 'destructive'),
  }
}
