import { GoogleAuthProvider } from 'firebase/auth'
import { wait } from '../network/wait'
import {
  CancelledSignIn,
  type ProviderAccount,
  type ProviderSettings,
  type SocialProvider,
} from './signInProviders.types'

const POLL_MS = 200
const app = { apiKey: 'local', appName: 'browser' }
const eventKey = `firebase:redirectEvent:${app.apiKey}:${app.appName}`

/**
 * Opens a page of the Firebase emulator, where developers choose or create a test account. The web app supports no
 * other accounts. The SDK's own popup would show the same page, but it loads a script from the internet.
 */
export async function chooseAccount(
  provider: SocialProvider,
  { emulator }: ProviderSettings,
): Promise<ProviderAccount> {
  const query = new URLSearchParams({
    ...app,
    providerId: provider,
    authType: 'signInViaRedirect',
    // With this URL, the page stores its result instead of redirecting.
    redirectUrl: '#',
  })
  const page = window.open(`${emulator}/emulator/auth/handler?${query}`, 'sign-in', 'width=480,height=680')
  if (!page) throw new Error('The browser has blocked the sign-in window')
  while (!page.closed) {
    const result = page.sessionStorage.getItem(eventKey)
    if (result) {
      page.close()
      const { urlResponse } = JSON.parse(result) as { urlResponse: string }
      return { credential: GoogleAuthProvider.credential(new URL(urlResponse).searchParams.get('id_token')) }
    }
    await wait(POLL_MS)
  }
  throw new CancelledSignIn()
}
