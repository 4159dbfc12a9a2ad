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
 * A browser meets made-up accounts alone: the emulator's own page lists them and makes new ones. The SDK's popup
 * would show the same page, but needs a script from the net for it.
 */
export async function askProvider(
  provider: SocialProvider,
  { emulator }: ProviderSettings,
): Promise<ProviderAccount> {
  const query = new URLSearchParams({
    ...app,
    providerId: provider,
    authType: 'signInViaRedirect',
    // The page leaves its answer in its storage and stays where it is.
    redirectUrl: '#',
  })
  const page = window.open(`${emulator}/emulator/auth/handler?${query}`, 'sign-in', 'width=480,height=680')
  if (!page) throw new Error('The browser has blocked the sign-in window')
  while (!page.closed) {
    const answer = page.sessionStorage.getItem(eventKey)
    if (answer) {
      page.close()
      const { urlResponse } = JSON.parse(answer) as { urlResponse: string }
      return { credential: GoogleAuthProvider.credential(new URL(urlResponse).searchParams.get('id_token')) }
    }
    await wait(POLL_MS)
  }
  throw new CancelledSignIn()
}
