import { useSafeABTest } from '@/flags/useSafeABTest'
import { useUser } from '@/state/hooks'
import { EmailVerificationRewardCta } from './EmailVerificationRewardCta'
import { EmailVerificationRewardCtaV3 } from './EmailVerificationRewardCtaV3'

/** The home header's invitation to verify the address. The first test comes first, even where it shows nothing. */
export function EmailVerificationPrompt() {
  const { email, hasProviderIdentity, dbMetadata } = useUser()
  const { isVariant: hasPill } = useSafeABTest('testEmailVerificationV2')
  const { payload } = useSafeABTest('testEmailVerificationV3')

  if (!dbMetadata || dbMetadata.emailVerifiedAt) return null
  if (hasPill) return <EmailVerificationRewardCta />
  if (payload?.withEmailVerification && email && hasProviderIdentity) return <EmailVerificationRewardCtaV3 />
  return null
}
