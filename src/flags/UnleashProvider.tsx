import type { PropsWithChildren } from 'react'
import { SafeUnleashProvider } from './SafeUnleashProvider'
import { UnleashContextUpdater } from './UnleashContextUpdater'
import { getAppliedFlags } from './unleashClient'

/** Must be a child of the store's provider. */
export function UnleashProvider({ children }: PropsWithChildren) {
  return (
    <SafeUnleashProvider flags={getAppliedFlags()}>
      <UnleashContextUpdater />
      {children}
    </SafeUnleashProvider>
  )
}
