export type SocialProvider = 'google.com' | 'apple.com'

export interface ProviderSettings {
  webClientId: string
  iosClientId: string
  /** Absent where accounts are real. */
  emulator?: string
}

/** The viewer closed the provider's window: nothing failed. */
export class CancelledSignIn extends Error {
  constructor() {
    super('user canceled')
  }
}
