import { router, usePathname } from 'expo-router'
import { useEffect, useRef } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { fifteenMinutes, queryClient } from '@/client/serviceClient'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useUser } from '@/state/hooks'
import { localStorage } from '@/state/storage/localStorage'

const PAUSE_BETWEEN_SHEETS = 100

const isNews = (verifiedAt?: string | null) => Date.now() < Date.parse(verifiedAt ?? '') + fifteenMinutes

/** Most starts have nobody to congratulate: they needn't read the test, whose payload costs the schema library. */
export function AccountVerifiedNavHandler() {
  const verifiedAt = useUser().dbMetadata?.emailVerifiedAt
  return isNews(verifiedAt) && <Congratulation verifiedAt={verifiedAt} />
}

/** Congratulates each viewer once, when their address has just been verified. */
function Congratulation({ verifiedAt }: { verifiedAt?: string | null }) {
  const { userId } = useUser()
  const { isVariant } = useSafeABTest('testEmailVerificationV3')
  const pathname = usePathname()
  const shownTo = useRef<string[]>(undefined)

  useEffect(() => {
    shownTo.current ??= localStorage.get('accountVerifiedModalShownToUserIds') ?? []
    // The test may have come long after the news.
    if (!isVariant || !isNews(verifiedAt) || shownTo.current.includes(userId)) return
    // Whoever has just logged in would find the form again below.
    if (pathname.includes('sign-in')) return

    shownTo.current = [...shownTo.current, userId]
    localStorage.save('accountVerifiedModalShownToUserIds', shownTo.current)
    void queryClient.invalidateQueries({ queryKey: queryKeys.wallet.get(userId).queryKey })
    if (pathname.includes('verify-email')) router.back()
    setTimeout(() => router.push('/account-verified'), PAUSE_BETWEEN_SHEETS)
  }, [userId, isVariant, pathname, verifiedAt])

  return null
}
