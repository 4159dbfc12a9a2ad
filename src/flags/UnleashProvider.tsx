import type { PropsWithChildren } from 'react'
import { SafeUnleashProvider } from './SafeUnleashProvider'
import { UnleashContextUpdater } from './UnleashContextUpdater'
import { getFlagsInForce } from './unleashClient'

/** Stands inside the store's provider, around everything that reads flags. */
export function UnleashProvider({ children }: PropsWithChildren) {
  return (
    <SafeUnleashProvider flags={getFlagsInForce()}>
      <UnleashContextUpdater />
      {children}
    </SafeUnleashProvider>
  )
}
