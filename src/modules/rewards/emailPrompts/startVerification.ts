import { router } from 'expo-router'
import { sendEmailVerification } from '@/modules/account'

/** The mail is on its way while the viewer reads what to do with it. */
export function startVerification() {
  void sendEmailVerification({ resend: true })
  router.push({ pathname: '/verify-email', params: { source: 'discovery-cta', resend: 'true' } })
}
