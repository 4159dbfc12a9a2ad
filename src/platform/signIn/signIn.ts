import { FirebaseError, initializeApp } from 'firebase/app'
import {
  type Auth,
  type AuthCredential,
  connectAuthEmulator,
  EmailAuthProvider,
  getIdTokenResult,
  initializeAuth,
  linkWithCredential,
  OAuthProvider,
  onAuthStateChanged,
  reload,
  sendPasswordResetEmail,
  signInAnonymously,
  signInWithCredential,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  signOut,
  type User,
  updateProfile,
} from 'firebase/auth'
import { withTimeout } from '../network/timeout'
import type { ProviderAccount } from './signInProviders.types'
import { signInStorage } from './signInStorage'

export { getAdditionalUserInfo } from 'firebase/auth'
export type SignInUser = User

interface Settings {
  apiKey: string
  authDomain: string
  projectId: string
  appId: string
  /** URL of the local Firebase emulator. Undefined in production. */
  emulator?: string
}

const REQUEST_TIMEOUT_MS = 10_000

/**
 * True if Firebase has responded that the account was deleted. The SDK doesn't reveal this: it throws the same error
 * for a deleted account and a revoked session.
 */
let isUserMissing = false

/**
 * Changes how the Firebase SDK handles slow and failing requests.
 * - The SDK's own timeout doesn't abort the request, which could then sign the viewer in later. This timeout aborts it.
 * - The SDK signs the viewer out after any error status. Temporary errors are therefore turned into network errors,
 *   after which the viewer stays signed in.
 */
function patchFetchForProvider() {
  const { fetch } = globalThis
  globalThis.fetch = (input, init) => {
    if (!/\/(identitytoolkit|securetoken)\.googleapis\.com\//.test(String(input))) return fetch(input, init)
    return withTimeout(REQUEST_TIMEOUT_MS, async (signal) => {
      const response = await fetch(input, { ...init, signal })
      if (response.status >= 500 || response.status === 429) throw new Error(`got status ${response.status}`)
      const text = await response.text()
      if (text.includes('USER_NOT_FOUND')) isUserMissing = true
      return new Response(text, response)
    })
  }
}

/**
 * Error codes for an identity that an account already uses. That can even be the current account, if the response to an
 * earlier request to link them was lost.
 */
const takenCodes = [
  'auth/credential-already-in-use',
  'auth/email-already-in-use',
  'auth/provider-already-linked',
]

function start({ emulator, ...settings }: Settings) {
  patchFetchForProvider()
  const auth = initializeAuth(initializeApp(settings), { persistence: signInStorage })
  if (emulator) connectAuthEmulator(auth, emulator, { disableWarnings: true })
  return auth
}

/**
 * Wraps the SDK of Firebase, the sign-in provider. The SDK is large, so it is only started by the first call that needs
 * it. Until then, `currentUser` returns null.
 */
export function createSignIn(settings: Settings) {
  let started: Auth | undefined
  const getAuth = () => {
    started ??= start(settings)
    return started
  }

  /** Adds a sign-in method to the current user. The user's id stays the same, and `onUserChanged` isn't called. */
  async function link(credential: AuthCredential) {
    const { currentUser } = getAuth()
    if (!currentUser) throw new Error('There is no user to link to')
    return (await linkWithCredential(currentUser, credential)).user
  }

  async function linkOrLogIn(credential: AuthCredential, beforeLogin: () => Promise<void>) {
    try {
      return { action: 'signUpWithLinking' as const, user: await link(credential) }
    } catch (error) {
      if (!(error instanceof FirebaseError) || !takenCodes.includes(error.code)) throw error
      // An Apple credential can only be used once, so the error contains a new one for the login.
      const next = OAuthProvider.credentialFromError(error) ?? credential
      await beforeLogin()
      return { action: 'login' as const, user: (await signInWithCredential(getAuth(), next)).user }
    }
  }

  return {
    currentUser: () => started?.currentUser ?? null,
    /** Calls the listener with the current user or null: initially, and after every sign-in and sign-out. */
    onUserChanged: (listener: (user: SignInUser | null) => void) => onAuthStateChanged(getAuth(), listener),
    signInAnonymously: () => signInAnonymously(getAuth()),
    signInWithCustomToken: (token: string) => signInWithCustomToken(getAuth(), token),
    signOut: () => signOut(getAuth()),
    /**
     * Resolves to true if the account was deleted. In that case, or if a new password has revoked the session, the SDK
     * also signs the user out.
     */
    async signOutIfAccountIsGone() {
      const { currentUser } = getAuth()
      isUserMissing = false
      await (currentUser && reload(currentUser).catch(() => {}))
      return isUserMissing
    },
    /**
     * Links the identity to the current user, or signs in to the account that already has it, unless `beforeLogin`
     * rejects.
     */
    async linkOrSignIn({ credential, displayName }: ProviderAccount, beforeLogin: () => Promise<void>) {
      const result = await linkOrLogIn(credential, beforeLogin)
      const { user } = result
      // The sign-in succeeds even if the name can't be saved.
      if (displayName && !user.displayName) await updateProfile(user, { displayName }).catch(() => {})
      return result
    },
    linkEmail: (email: string, password: string) => link(EmailAuthProvider.credential(email, password)),
    signInWithEmail: async (email: string, password: string) =>
      (await signInWithEmailAndPassword(getAuth(), email, password)).user,
    sendPasswordReset: (email: string) => sendPasswordResetEmail(getAuth(), email),
    /** Renews the token if it has expired, or if `renew` is true. */
    async idToken(user: SignInUser, renew = false) {
      const { token, expirationTime } = await getIdTokenResult(user, renew)
      return { token, expiresAt: Date.parse(expirationTime) }
    },
  }
}
