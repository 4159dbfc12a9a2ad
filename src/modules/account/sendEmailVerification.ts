import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { emailVerificationVariants } from '@/contract/testVariants'
import { getOverride } from '@/flags/overrides'
import { store } from '@/state/store'

interface EmailVerification {
  resend: boolean
  /** The address to verify. By default, the one in the user record. */
  email?: string | null
}

/** Requests an email with a link that verifies the address. Errors are reported instead of thrown. */
export async function sendEmailVerification({ resend, email }: EmailVerification) {
  const override = getOverride('testEmailVerificationV2')?.name
  const overrideVariant = emailVerificationVariants.find((name) => name === override)
  try {
    await api.v3.user.handleEmailVerification.mutate({
      body: { resend, overrideVariant, email: email || store.getState().user.email || undefined },
    })
    trackInfo('email-verification-request-sent', { resend })
  } catch (error) {
    sendErrorToSentry({ name: 'SendEmailVerificationError', error, context: { extra: { resend } } })
  }
}
