import { createContext, type PropsWithChildren, useContext, useMemo, useSyncExternalStore } from 'react'
import type { FlagName } from '@/contract/flagDefinitions'
import { type AppliedFlags, type Flags, findToggle, readVariant } from './appliedFlags'

const FlagsContext = createContext<Flags>({ toggles: [] })

/** Provides the flags to the hooks of this folder, and re-renders the components that use them. */
export function SafeUnleashProvider({ flags, children }: PropsWithChildren<{ flags: AppliedFlags }>) {
  return <FlagsContext value={useSyncExternalStore(flags.subscribe, flags.get)}>{children}</FlagsContext>
}

export const useUnleashClient = () => useContext(FlagsContext).client

/** The viewer's groups. Undefined until the flag service has responded for the first time on this device. */
export const useFlagGroups = () => useContext(FlagsContext).groups

/** The variant that the flag service has assigned, ignoring the overrides of testers. */
export function useClientVariant(name: FlagName) {
  const flags = useContext(FlagsContext)
  const { client } = flags
  const toggle = findToggle(flags, name)
  return useMemo(() => readVariant(client, toggle), [client, toggle])
}
