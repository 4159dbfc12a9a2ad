import { useSafeABTest } from '@/flags/useSafeABTest'
import { useUser } from '@/state/hooks'
import { EmailVerificationRewardCta } from './EmailVerificationRewardCta'
import { EmailVerificationRewardCtaV3 } from './EmailVerificationRewardCtaV3'

/** The prompt in the home header to verify the email address. V2 of the test takes precedence, even if it shows nothing. */
export function EmailVerificationPrompt() {
  const { email, hasProviderIdentity, dbMetadata } = useUser()
  const { isVariant: hasPill } = useSafeABTest('testEmailVerificationV2')

  if (!dbMetadata || dbMetadata.emailVerifiedAt) return null
  if (hasPill) return <EmailVerificationRewardCta />
  return email && hasProviderIdentity ? <PromptOfV3 /> : null
}

/** A component of its own, because reading the payload loads the schema library, which most launches don't need. */
function PromptOfV3() {
  const { payload } = useSafeABTest('testEmailVerificationV3')
  return payload?.withEmailVerification ? <EmailVerificationRewardCtaV3 /> : null
}
