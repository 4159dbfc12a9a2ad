import { router, usePathname } from 'expo-router'
import { useEffect, useRef } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { fifteenMinutes, queryClient } from '@/client/serviceClient'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useUser } from '@/state/hooks'
import { localStorage } from '@/state/storage/localStorage'

const PAUSE_BETWEEN_SHEETS = 100

/** Congratulates each viewer once, when their address has just been verified. */
export function AccountVerifiedNavHandler() {
  const { userId, dbMetadata } = useUser()
  const { isVariant } = useSafeABTest('testEmailVerificationV3')
  const pathname = usePathname()
  const shownTo = useRef<string[]>(undefined)
  const verifiedAt = dbMetadata?.emailVerifiedAt

  useEffect(() => {
    shownTo.current ??= localStorage.get('accountVerifiedModalShownToUserIds') ?? []
    if (!isVariant || !verifiedAt || shownTo.current.includes(userId)) return
    if (Date.now() >= Date.parse(verifiedAt) + fifteenMinutes) return

    shownTo.current = [...shownTo.current, userId]
    localStorage.save('accountVerifiedModalShownToUserIds', shownTo.current)
    void queryClient.invalidateQueries({ queryKey: queryKeys.wallet.get(userId).queryKey })
    const congratulate = () => router.push('/account-verified')
    if (!pathname.includes('verify-email')) return congratulate()
    router.back()
    setTimeout(congratulate, PAUSE_BETWEEN_SHEETS)
  }, [userId, verifiedAt, isVariant, pathname])

  return null
}
