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
  /** Absent where accounts are real. */
  emulator?: string
}

const PROVIDER_TIME_LIMIT = 10_000

/** The SDK has one error for a deleted account and for a sign-in that was revoked; the provider's answer tells. */
let isUserMissing = false

/**
 * The SDK waits up to a minute for an answer and can't take one back: what it gave up on may still sign somebody in.
 * It also signs the viewer out for every refusal. So its requests really end, and a provider in trouble looks to it
 * like no network, after which it keeps the viewer.
 */
function watchProviderRequests() {
  const { fetch } = globalThis
  globalThis.fetch = (input, init) => {
    if (!/\/(identitytoolkit|securetoken)\.googleapis\.com\//.test(String(input))) return fetch(input, init)
    return withTimeout(PROVIDER_TIME_LIMIT, async (signal) => {
      const response = await fetch(input, { ...init, signal })
      if (response.status >= 500 || response.status === 429) throw new Error(`got status ${response.status}`)
      const text = await response.text()
      if (text.includes('USER_NOT_FOUND')) isUserMissing = true
      return new Response(text, response)
    })
  }
}

/** The identity has an account already, maybe the current one: the answer that said so may have been lost. */
const takenCodes = [
  'auth/credential-already-in-use',
  'auth/email-already-in-use',
  'auth/provider-already-linked',
]

function start({ emulator, ...settings }: Settings) {
  watchProviderRequests()
  const auth = initializeAuth(initializeApp(settings), { persistence: signInStorage })
  if (emulator) connectAuthEmulator(auth, emulator, { disableWarnings: true })
  return auth
}

/**
 * The identity provider: who is signed in on this device, and their tokens. Its SDK is large and begins with the
 * first call that needs it; until then there is no current user.
 */
export function createSignIn(settings: Settings) {
  let started: Auth | undefined
  const getAuth = () => {
    started ??= start(settings)
    return started
  }

  /** Gives the current user a further way to sign in; their id stays, and no report follows. */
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
      // Apple's credentials work once; the refusal holds one that works again.
      const next = OAuthProvider.credentialFromError(error) ?? credential
      await beforeLogin()
      return { action: 'login' as const, user: (await signInWithCredential(getAuth(), next)).user }
    }
  }

  return {
    currentUser: () => started?.currentUser ?? null,
    /** Tells the current user, or none, once and again after every sign-in and sign-out. */
    onUserChanged: (listener: (user: SignInUser | null) => void) => onAuthStateChanged(getAuth(), listener),
    signInAnonymously: () => signInAnonymously(getAuth()),
    signInWithCustomToken: (token: string) => signInWithCustomToken(getAuth(), token),
    signOut: () => signOut(getAuth()),
    /**
     * Asks the provider, and answers whether the account is gone. Whose account is deleted, or whose sign-in was revoked by a new password, is signed out by the
     * SDK, and a report follows.
     */
    async signOutIfAccountIsGone() {
      const { currentUser } = getAuth()
      isUserMissing = false
      await (currentUser && reload(currentUser).catch(() => {}))
      return isUserMissing
    },
    /** Links a new identity to the current user, or signs in to the account that has it: `beforeLogin` may reject. */
    async linkOrSignIn({ credential, displayName }: ProviderAccount, beforeLogin: () => Promise<void>) {
      const answer = await linkOrLogIn(credential, beforeLogin)
      const { user } = answer
      // A name that is lost keeps nobody out.
      if (displayName && !user.displayName) await updateProfile(user, { displayName }).catch(() => {})
      return answer
    },
    linkEmail: (email: string, password: string) => link(EmailAuthProvider.credential(email, password)),
    signInWithEmail: async (email: string, password: string) =>
      (await signInWithEmailAndPassword(getAuth(), email, password)).user,
    sendPasswordReset: (email: string) => sendPasswordResetEmail(getAuth(), email),
    /** The current token, renewed by the provider when it has run out or when `renew` asks for it. */
    async idToken(user: SignInUser, renew = false) {
      const { token, expirationTime } = await getIdTokenResult(user, renew)
      return { token, expiresAt: Date.parse(expirationTime) }
    },
  }
}
