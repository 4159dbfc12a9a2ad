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

export type SignInUser = User

interface Settings {
  apiKey: string
  authDomain: string
  projectId: string
  appId: string
  /** Absent where accounts are real. */
  emulator?: string
}

/** The identity provider: who is signed in on this device, and their tokens. */
export function createSignIn({ emulator, ...settings }: Settings) {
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
