import type { LocalService } from '../../localService'
import type { Platform } from '../phone/nativeInterfaces/reactModules'
import type { Launch, Phone } from '../phone/startPhone'

export interface Setting {
  platform: Platform
  /** Has no viewers yet. */
  service: LocalService
  /** Launches the app, by default on a phone where onboarding is finished and everything is allowed. */
  launch: (how?: Launch) => Phone
}

/** Does what a viewer does, and throws an error if the app doesn't do its part. */
export type Journey = (setting: Setting) => Promise<void>
