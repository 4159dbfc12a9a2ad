import { createContext, type PropsWithChildren, useContext, useMemo, useSyncExternalStore } from 'react'
import type { FlagName } from '@/contract/flagDefinitions'
import { type Flags, type FlagsInForce, findToggle, readVariant } from './flagsInForce'

const FlagsContext = createContext<Flags>({ toggles: [] })

/** Lets everything below it read the flags, and draws a reader anew when its flag changes. */
export function SafeUnleashProvider({ flags, children }: PropsWithChildren<{ flags: FlagsInForce }>) {
  return <FlagsContext value={useSyncExternalStore(flags.subscribe, flags.get)}>{children}</FlagsContext>
}

export const useUnleashClient = () => useContext(FlagsContext).client

/** Nothing until the service has answered for the first time, in this run or an earlier one. */
export const useFlagGroups = () => useContext(FlagsContext).groups

/** What the service has assigned, whatever a tester has chosen. */
export function useClientVariant(name: FlagName) {
  const flags = useContext(FlagsContext)
  const { client } = flags
  const toggle = findToggle(flags, name)
  return useMemo(() => readVariant(client, toggle), [client, toggle])
}
