import type { AuthCredential } from 'firebase/auth'

export type SocialProvider = 'google.com' | 'apple.com'

export interface ProviderSettings {
  webClientId: string
  iosClientId: string
  /** Absent where accounts are real. */
  emulator?: string
}

/** The account that the viewer has chosen. */
export interface ProviderAccount {
  /** Proves that it is theirs. */
  credential: AuthCredential
  /** Where the provider tells it to the app alone, and only once. */
  displayName?: string
}

/** The viewer closed the provider's window: nothing failed. */
export class CancelledSignIn extends Error {
  constructor() {
    super('user canceled')
  }
}
