import { router } from 'expo-router'
import { sendEmailVerification } from '@/modules/account'

/** Requests the verification email. Opens the screen that explains it immediately, before the service has responded. */
export function startVerification() {
  void sendEmailVerification({ resend: true })
  router.push({ pathname: '/verify-email', params: { source: 'discovery-cta', resend: 'true' } })
}
