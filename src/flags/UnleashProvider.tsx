import type { PropsWithChildren } from 'react'
import { SafeUnleashProvider } from './SafeUnleashProvider'
import { UnleashContextUpdater } from './UnleashContextUpdater'
import { getUnleashClient } from './unleashClient'

/** Stands inside the store's provider, around everything that reads flags. */
export function UnleashProvider({ children }: PropsWithChildren) {
  return (
    <SafeUnleashProvider client={getUnleashClient()}>
      <UnleashContextUpdater />
      {children}
    </SafeUnleashProvider>
  )
}
