import { createContext, type PropsWithChildren, useContext, useEffect, useMemo, useState } from 'react'
import type { IToggle, UnleashClient } from 'unleash-proxy-client'
import type { FlagName } from '@/contract/flagDefinitions'
import { disabledVariant } from '@/contract/toggles'
import { viewerChanged } from '@/state/slices/userSlice'
import { startAppListening } from '@/state/store'
import { getTestsDisabledByHoldout, isInUniversalControl } from './groups'

type Flags = {
  client?: UnleashClient
  toggles: readonly IToggle[]
  /**
   * The groups that the viewer belongs to: known once the service has answered for the first time, and kept for
   * the run, so that no test changes in the middle.
   */
  groups?: { isUniversalControl: boolean; disabledByHoldout: readonly string[] }
  /** The groups are the last viewer's, until the service answers for the next one. */
  areGroupsOutdated?: boolean
}

const FlagsContext = createContext<Flags>({ toggles: [] })

const isSame = (first: unknown, second: unknown) => JSON.stringify(first) === JSON.stringify(second)

/** Gives what is known already where nothing has changed, as everything new is drawn anew by its readers. */
function readFlags(client: UnleashClient, known: Flags): Flags {
  const toggles = client
    .getAllToggles()
    .map((toggle) => known.toggles.find((old) => old.name === toggle.name && isSame(old, toggle)) ?? toggle)
  const groups =
    client.isReady() && (!known.groups || known.areGroupsOutdated)
      ? {
          isUniversalControl: isInUniversalControl(client),
          disabledByHoldout: getTestsDisabledByHoldout(client),
        }
      : known.groups
  return isSame(toggles, known.toggles) && groups === known.groups ? known : { client, toggles, groups }
}

/** Lets everything below it read the client's flags, and draws a reader anew when its flag changes. */
export function SafeUnleashProvider({ client, children }: PropsWithChildren<{ client: UnleashClient }>) {
  const [flags, setFlags] = useState(() => readFlags(client, { client, toggles: [] }))

  useEffect(() => {
    const read = () => setFlags((known) => readFlags(client, known))
    client.on('ready', read)
    client.on('update', read)
    const stopListening = startAppListening({
      actionCreator: viewerChanged,
      effect: () => setFlags((known) => ({ ...known, areGroupsOutdated: true })),
    })
    return () => {
      stopListening()
      client.off('ready', read)
      client.off('update', read)
    }
  }, [client])

  return <FlagsContext value={flags}>{children}</FlagsContext>
}

export const useUnleashClient = () => useContext(FlagsContext).client

/** Nothing until the service has answered for the first time. */
export const useFlagGroups = () => useContext(FlagsContext).groups

/** What the service has assigned, whatever a tester has chosen. */
export function useClientVariant(name: FlagName) {
  const { client, toggles } = useContext(FlagsContext)
  const toggle = toggles.find((candidate) => candidate.name === name)
  // Through the client, which counts for the service where a flag is in use.
  return useMemo(() => (toggle && client?.getVariant(toggle.name)) ?? disabledVariant, [client, toggle])
}
