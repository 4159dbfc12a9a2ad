import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { emailVerificationVariants } from '@/contract/testVariants'
import { getOverride } from '@/flags/overrides'
import { store } from '@/state/store'

interface EmailVerification {
  resend: boolean
  /** The user record's, unless another one is given. */
  email?: string | null
}

/** Asks the service to send the mail that proves the address. Never fails towards its caller. */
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
