import { browserStorage } from '../storage/browserStorage'
import { CACHE_KEY } from '../storage/cacheKey'
import type { ConsentSettings, PreferenceCenter } from './consentSdk.types'
import { openPreferenceCenter } from './preferenceCenter'

type Choices = Record<string, boolean>

/** What was last published, and the viewer's choices by category as soon as there are any. */
type Kept = { center: PreferenceCenter; choices?: Choices }

const KEY = 'consent'
const changeListeners = new Set<(categoryId: string, isConsented: boolean) => void>()
const actionListeners = new Set<(action: string) => void>()

function readKept(): Kept | undefined {
  try {
    return JSON.parse(browserStorage.getItem(KEY) ?? '') ?? undefined
  } catch {
    return undefined
  }
}

function keep(kept: Kept) {
  const text = JSON.stringify(kept)
  try {
    browserStorage.setItem(KEY, text)
  } catch {
    for (const key of browserStorage.keys()) if (key.includes(CACHE_KEY)) browserStorage.removeItem(key)
    browserStorage.setItem(KEY, text)
  }
}

/** The service has no SDK for this app in a browser. The local service publishes what one needs. */
export async function initializeOneTrustSDK(_settings: ConsentSettings) {
  const answer = await fetch('/api/consent')
  const center: PreferenceCenter = await answer.json()
  if (!answer.ok || !Array.isArray(center?.categories)) throw new Error('The consent service did not start')
  keep({ center, choices: readKept()?.choices })
}

export function subscribeToConsentChanges(
  _categoryIds: string[],
  callback: (categoryId: string, isConsented: boolean) => void,
) {
  changeListeners.add(callback)
  return () => void changeListeners.delete(callback)
}

export const getConsentStatusForCategory = async (categoryId: string) => readKept()?.choices?.[categoryId]

export const shouldShowBanner = async () => readKept()?.choices === undefined

async function save(isWanted: (categoryId: string) => boolean) {
  const kept = readKept()
  if (!kept) throw new Error('The consent service has not started yet')
  const { center, choices: before } = kept
  const choices: Choices = {}
  for (const { id, isAlwaysOn = false } of center.categories) choices[id] = isAlwaysOn || isWanted(id)
  // A refusal holds also where nothing can be stored.
  for (const [id, isConsented] of Object.entries(choices)) {
    if (isConsented !== before?.[id]) for (const tell of changeListeners) tell(id, isConsented)
  }
  keep({ center, choices })
}

export const acceptAllConsent = () => save(() => true)

export const declineAllConsent = () => save(() => false)

export const clearOneTrustData = () => browserStorage.removeItem(KEY)

export function showPreferenceCenterUI() {
  const kept = readKept()
  if (!kept) return
  openPreferenceCenter({
    ...kept.center,
    isChosen: (id) => kept.choices?.[id] ?? false,
    onAction(action) {
      for (const tell of actionListeners) tell(action)
    },
    onSave: save,
  })
}

export function subscribePreferenceCenterActions(callback: (action: string) => void) {
  actionListeners.add(callback)
  return () => void actionListeners.delete(callback)
}
