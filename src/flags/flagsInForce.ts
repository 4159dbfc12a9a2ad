import { AppState } from 'react-native'
import type { IToggle, UnleashClient } from 'unleash-proxy-client'
import type { FlagName } from '@/contract/flagDefinitions'
import { disabledVariant, type Variant } from '@/contract/toggles'
import { getTestsDisabledByHoldout, isInUniversalControl } from './groups'

export type Flags = {
  client?: UnleashClient
  toggles: readonly IToggle[]
  /** Whom the service has assigned them to. */
  viewerId?: string
  /** The groups that the viewer belongs to: known once the service has ever answered, and kept for the run. */
  groups?: { isUniversalControl: boolean; disabledByHoldout: readonly string[] }
}

const readGroups = (client: UnleashClient) => ({
  isUniversalControl: isInUniversalControl(client),
  disabledByHoldout: getTestsDisabledByHoldout(client),
})

/**
 * What the app goes by: the flags of the last run from the first frame on, so that nothing moves when the service
 * answers. What has changed since shows while the app is in the background, or at the next start. A viewer without
 * kept flags gets each answer at once: the service learns more of them while they begin.
 */
export function createFlagsInForce(client: UnleashClient, keptFor?: string) {
  let flags: Flags = {
    client,
    toggles: client.getAllToggles(),
    viewerId: keptFor,
    groups: keptFor === undefined ? undefined : readGroups(client),
  }
  let isKept = keptFor !== undefined
  const listeners = new Set<() => void>()

  function take(news?: Partial<Flags>) {
    // What hasn't changed stays the same object, as everything new is drawn anew by its readers.
    const toggles = client.getAllToggles().map((toggle) => {
      const known = flags.toggles.find(({ name }) => name === toggle.name)
      return known && JSON.stringify(known) === JSON.stringify(toggle) ? known : toggle
    })
    const isSame =
      toggles.length === flags.toggles.length && toggles.every((one) => flags.toggles.includes(one))
    if (isSame && !news) return
    flags = { ...flags, toggles, ...news }
    for (const listener of listeners) listener()
  }

  const takeUnseen = () => {
    if (AppState.currentState === 'background') take()
  }
  AppState.addEventListener('change', takeUnseen)
  client.on('update', () => {
    const { userId } = client.getContext()
    if (userId !== flags.viewerId) {
      isKept = false
      take({ viewerId: userId, groups: readGroups(client) })
    } else if (isKept) takeUnseen()
    else take()
  })

  return {
    get: () => flags,
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

export type FlagsInForce = ReturnType<typeof createFlagsInForce>

export const findToggle = ({ toggles }: Flags, name: FlagName) =>
  toggles.find((toggle) => toggle.name === name)

export function readVariant(client: UnleashClient | undefined, toggle: IToggle | undefined): Variant {
  if (!toggle) return disabledVariant
  // The client counts for the service where a flag is in use.
  client?.getVariant(toggle.name)
  return { ...toggle.variant, feature_enabled: toggle.enabled }
}
