import { router, usePathname } from 'expo-router'
import { useEffect, useRef } from 'react'
import { fifteenMinutes, queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useUser } from '@/state/hooks'
import { localStorage } from '@/state/storage/localStorage'

/** The sheet opens after this delay, so that the verification screen can close first. */
const OPEN_DELAY_MS = 100

const isRecent = (verifiedAt?: string | null) => Date.now() < Date.parse(verifiedAt ?? '') + fifteenMinutes

/** Opens the "Account verified" sheet, once per viewer, if their email address was verified in the last 15 minutes. */
export function AccountVerifiedNavHandler() {
  const verifiedAt = useUser().dbMetadata?.emailVerifiedAt
  // Only mount `SheetOpener` if it may be needed, because its A/B test loads the large `zod` library.
  return isRecent(verifiedAt) && <SheetOpener verifiedAt={verifiedAt} />
}

function SheetOpener({ verifiedAt }: { verifiedAt?: string | null }) {
  const { userId } = useUser()
  const { isVariant } = useSafeABTest('testEmailVerificationV3')
  const pathname = usePathname()
  const shownTo = useRef<string[]>(undefined)

  useEffect(() => {
    shownTo.current ??= localStorage.get('accountVerifiedModalShownToUserIds') ?? []
    // Check again that the 15 minutes haven't passed, because the variant of the A/B test can take long to load.
    if (!isVariant || !isRecent(verifiedAt) || shownTo.current.includes(userId)) return
    // Wait until the sign-in screen has closed. Otherwise the viewer would return to it from the sheet.
    if (pathname.includes('sign-in')) return

    shownTo.current = [...shownTo.current, userId]
    localStorage.save('accountVerifiedModalShownToUserIds', shownTo.current)
    void queryClient.invalidateQueries({ queryKey: queryKeys.wallet.get(userId).queryKey })
    if (pathname.includes('verify-email')) router.back()
    setTimeout(() => router.push('/account-verified'), OPEN_DELAY_MS)
  }, [userId, isVariant, pathname, verifiedAt])

  return null
}
