import { useSafeABTest } from '@/flags/useSafeABTest'
import { useUser } from '@/state/hooks'
import { EmailVerificationRewardCta } from './EmailVerificationRewardCta'
import { EmailVerificationRewardCtaV3 } from './EmailVerificationRewardCtaV3'

/** Asks the viewer in the home header to verify their email address. Two A/B tests change this prompt. */
export function EmailVerificationPrompt() {
  const { email, hasProviderIdentity, dbMetadata } = useUser()
  const { isVariant: hasPill } = useSafeABTest('testEmailVerificationV2')

  if (!dbMetadata || dbMetadata.emailVerifiedAt) return null
  // Viewers who take part in both tests only get the prompt of V2, even if it shows nothing.
  if (hasPill) return <EmailVerificationRewardCta />
  return email && hasProviderIdentity ? <PromptOfV3 /> : null
}

/**
 * Reading the payload loads the schema library. This is a separate component, because most launches don't need that
 * library.
 */
function PromptOfV3() {
  const { payload } = useSafeABTest('testEmailVerificationV3')
  return payload?.withEmailVerification ? <EmailVerificationRewardCtaV3 /> : null
}
