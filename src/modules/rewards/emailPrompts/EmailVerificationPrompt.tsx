import { useSafeABTest } from '@/flags/useSafeABTest'
import { useUser } from '@/state/hooks'
import { EmailVerificationRewardCta } from './EmailVerificationRewardCta'
import { EmailVerificationRewardCtaV3 } from './EmailVerificationRewardCtaV3'

/** The home header's invitation to verify the address. The first test comes first, even where it shows nothing. */
export function EmailVerificationPrompt() {
  const { email, hasProviderIdentity, dbMetadata } = useUser()
  const { isVariant: hasPill } = useSafeABTest('testEmailVerificationV2')

  if (!dbMetadata || dbMetadata.emailVerifiedAt) return null
  if (hasPill) return <EmailVerificationRewardCta />
  return email && hasProviderIdentity ? <PromptOfV3 /> : null
}

/** Only for whom it may show: the payload's check would cost every start the schema library. */
function PromptOfV3() {
  const { payload } = useSafeABTest('testEmailVerificationV3')
  return payload?.withEmailVerification ? <EmailVerificationRewardCtaV3 /> : null
}
