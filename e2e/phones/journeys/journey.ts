import type { LocalService } from '../../helpers/localService'
import type { Platform } from '../phone/nativeInterfaces/reactModules'
import type { Launch, Phone } from '../phone/startPhone'

export interface Setting {
  platform: Platform
  /** The local service, which is reset before each journey. */
  service: LocalService
  /** Launches the app, by default on a phone where onboarding is finished and everything is allowed. */
  launch: (how?: Launch) => Phone
}

/** Performs a viewer's steps, and throws an error if the app doesn't react as expected. */
export type Journey = (setting: Setting) => Promise<void>
