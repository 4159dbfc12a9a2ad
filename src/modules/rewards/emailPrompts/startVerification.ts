import { router } from 'expo-router'
import { sendEmailVerification } from '@/modules/account'

/** Requests the verification email and opens its screen, without waiting for the service's response. */
export function startVerification() {
  void sendEmailVerification({ resend: true })
  router.push({ pathname: '/verify-email', params: { source: 'discovery-cta', resend: 'true' } })
}
