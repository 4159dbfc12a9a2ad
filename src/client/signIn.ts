import { createSignIn } from '@/platform/signIn/signIn'
import { appConfigVariables } from '@/state/configuration'

export const signIn = createSignIn({
  ...appConfigVariables.firebase,
  emulator: appConfigVariables.authEmulator,
})
