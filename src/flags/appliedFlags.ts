import { AppState } from 'react-native'
import type { IToggle, UnleashClient } from 'unleash-proxy-client'
import type { FlagName } from '@/contract/flagDefinitions'
import { disabledVariant, type Variant } from '@/contract/toggles'
import { getTestsDisabledByHoldout, isInUniversalControl } from './groups'

export type Flags = {
  client?: UnleashClient
  toggles: readonly IToggle[]
  /** The viewer for whom the service has assigned the variants. */
  userId?: string
  /**
   * Undefined until the service has responded for the first time on this device. Afterwards, the groups only change
   * with a new launch or a new viewer.
   */
  groups?: { isUniversalControl: boolean; disabledByHoldout: readonly string[] }
}

const readGroups = (client: UnleashClient) => ({
  isUniversalControl: isInUniversalControl(client),
  disabledByHoldout: getTestsDisabledByHoldout(client),
})

/** The flags that the app currently applies. A returning viewer starts with the flags stored by the last launch. */
export function createAppliedFlags(client: UnleashClient, storedForUserId?: string) {
  let flags: Flags = {
    client,
    toggles: client.getAllToggles(),
    userId: storedForUserId,
    groups: storedForUserId === undefined ? undefined : readGroups(client),
  }
  let isReturningViewer = storedForUserId !== undefined
  const listeners = new Set<() => void>()

  function apply(changes?: Partial<Flags>) {
    // Keep the same objects for unchanged flags, because components re-render for each new object.
    const toggles = client.getAllToggles().map((toggle) => {
      const current = flags.toggles.find(({ name }) => name === toggle.name)
      return current && JSON.stringify(current) === JSON.stringify(toggle) ? current : toggle
    })
    const isSame =
      toggles.length === flags.toggles.length && toggles.every((toggle) => flags.toggles.includes(toggle))
    if (isSame && !changes) return
    flags = { ...flags, toggles, ...changes }
    for (const listener of listeners) listener()
  }

  /** Used for returning viewers, so that no screen changes while they look at it. */
  const applyInBackground = () => {
    if (AppState.currentState === 'background') apply()
  }
  AppState.addEventListener('change', applyInBackground)
  client.on('update', () => {
    const { userId } = client.getContext()
    if (userId !== flags.userId) {
      isReturningViewer = false
      apply({ userId, groups: readGroups(client) })
    } else if (isReturningViewer) applyInBackground()
    else apply()
  })

  return {
    get: () => flags,
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

export type AppliedFlags = ReturnType<typeof createAppliedFlags>

export const findToggle = ({ toggles }: Flags, name: FlagName) =>
  toggles.find((toggle) => toggle.name === name)

export function readVariant(client: UnleashClient | undefined, toggle: IToggle | undefined): Variant {
  if (!toggle) return disabledVariant
  // The returned variant isn't needed, but the call makes the client report to the service that the flag is in use.
  client?.getVariant(toggle.name)
  return { ...toggle.variant, feature_enabled: toggle.enabled }
}
