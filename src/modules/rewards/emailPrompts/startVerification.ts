import { router } from 'expo-router'
import { sendEmailVerification } from '@/modules/account'

/** Sends the email without waiting for the response, and opens the screen that explains it. */
export function startVerification() {
  void sendEmailVerification({ resend: true })
  router.push({ pathname: '/verify-email', params: { source: 'discovery-cta', resend: 'true' } })
}
