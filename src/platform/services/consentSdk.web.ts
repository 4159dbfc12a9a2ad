import { browserStorage } from '../storage/browserStorage'
import type { ConsentSettings, PreferenceCenter } from './consentSdk.types'
import { openPreferenceCenter } from './preferenceCenter'

type Choices = Record<string, boolean>

interface StoredConsent {
  center: PreferenceCenter
  /** Undefined until the viewer has accepted or refused. */
  choices?: Choices
}

const KEY = 'consent'
const changeListeners = new Set<(categoryId: string, isConsented: boolean) => void>()

function readStored(): StoredConsent | undefined {
  try {
    return JSON.parse(browserStorage.getItem(KEY) ?? '') ?? undefined
  } catch {
    return undefined
  }
}

const store = (consent: StoredConsent) => browserStorage.setItem(KEY, JSON.stringify(consent))

/** The consent service has no SDK for browsers, so the web app's own server provides the preference center. */
export async function initializeOneTrustSDK(_settings: ConsentSettings) {
  const response = await fetch('/api/consent')
  const center: PreferenceCenter = await response.json()
  if (!response.ok || !Array.isArray(center?.categories)) throw new Error('The consent service did not start')
  store({ center, choices: readStored()?.choices })
}

export function subscribeToConsentChanges(
  _categoryIds: string[],
  callback: (categoryId: string, isConsented: boolean) => void,
) {
  changeListeners.add(callback)
}

export const getConsentStatusForCategory = async (categoryId: string) => readStored()?.choices?.[categoryId]

export const shouldShowBanner = async () => readStored()?.choices === undefined

async function save(isWanted: (categoryId: string) => boolean) {
  const stored = readStored()
  if (!stored) throw new Error('The consent service has not started yet')
  const { center, choices: previousChoices } = stored
  const choices: Choices = {}
  for (const { id, isAlwaysOn = false } of center.categories) choices[id] = isAlwaysOn || isWanted(id)
  // Report the changes before storing them: a refusal must take effect even if it can't be stored.
  for (const [id, isConsented] of Object.entries(choices)) {
    if (isConsented !== previousChoices?.[id])
      for (const listener of changeListeners) listener(id, isConsented)
  }
  store({ center, choices })
}

export const acceptAllConsent = () => save(() => true)

export const declineAllConsent = () => save(() => false)

export const clearOneTrustData = () => browserStorage.removeItem(KEY)

export function showPreferenceCenterUI(onFinished = () => {}) {
  const stored = readStored()
  if (!stored) return
  openPreferenceCenter({
    ...stored.center,
    isChosen: (id) => stored.choices?.[id] ?? false,
    onSave: save,
    onFinished,
  })
}
