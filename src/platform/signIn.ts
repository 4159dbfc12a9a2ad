import { initializeApp } from 'firebase/app'
import {
  connectAuthEmulator,
  getIdTokenResult,
  initializeAuth,
  onAuthStateChanged,
  signInAnonymously,
  signInWithCustomToken,
  signOut,
  type User,
} from 'firebase/auth'
import { signInStorage } from './signInStorage'
import { withTimeLimit } from './timeLimit'

export type SignInUser = User

interface Settings {
  apiKey: string
  authDomain: string
  projectId: string
  appId: string
  /** Absent where accounts are real. */
  emulator?: string
}

const PROVIDER_TIME_LIMIT = 10_000

/**
 * The SDK waits up to a minute for an answer and can't take one back: what it gave up on may still sign somebody in.
 * It also signs the viewer out for every refusal. So its requests really end, and a provider in trouble looks to it
 * like no network, after which it keeps the viewer.
 */
function limitProviderRequests() {
  const { fetch } = globalThis
  globalThis.fetch = (input, init) => {
    if (!/\/(identitytoolkit|securetoken)\.googleapis\.com\//.test(String(input))) return fetch(input, init)
    return withTimeLimit(PROVIDER_TIME_LIMIT, async (signal) => {
      const response = await fetch(input, { ...init, signal })
      if (response.status >= 500 || response.status === 429) throw new Error(`got status ${response.status}`)
      return new Response(await response.text(), response)
    })
  }
}

/** The identity provider: who is signed in on this device, and their tokens. */
export function createSignIn({ emulator, ...settings }: Settings) {
  limitProviderRequests()
  const auth = initializeAuth(initializeApp(settings), { persistence: signInStorage })
  if (emulator) connectAuthEmulator(auth, emulator, { disableWarnings: true })

  return {
    currentUser: () => auth.currentUser,
    /** Tells the current user, or none, once and again after every sign-in and sign-out. */
    onUserChanged: (listener: (user: SignInUser | null) => void) => onAuthStateChanged(auth, listener),
    signInAnonymously: () => signInAnonymously(auth),
    signInWithCustomToken: (token: string) => signInWithCustomToken(auth, token),
    signOut: () => signOut(auth),
    /** The current token, renewed by the provider when it has run out or when `renew` asks for it. */
    async idToken(user: SignInUser, renew = false) {
      const { token, expirationTime } = await getIdTokenResult(user, renew)
      return { token, expiresAt: Date.parse(expirationTime) }
    },
  }
}
