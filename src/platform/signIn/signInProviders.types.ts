import type { AuthCredential } from 'firebase/auth'

export type SocialProvider = 'google.com' | 'apple.com'

export interface ProviderSettings {
  webClientId: string
  iosClientId: string
  /** URL of the local Firebase emulator. Undefined in production. */
  emulator?: string
}

/** The account that the viewer has chosen. */
export interface ProviderAccount {
  credential: AuthCredential
  /** Only set for the first sign-in with Apple. Later ones don't return the name. */
  displayName?: string
}

/** Thrown when the viewer closes the provider's window. */
export class CancelledSignIn extends Error {
  constructor() {
    super('user canceled')
  }
}
