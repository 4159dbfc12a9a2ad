import { useEffect, useState, useSyncExternalStore } from 'react'
import { wait } from '../network/wait'
import type { IconFamily } from './fonts'

/** Registers font files by their family names. Returns a function that loads them. */
function register(files: Record<string, string>) {
  if (typeof FontFace === 'undefined') return async () => {} // in unit tests
  const registerFont = ([family, file]: [string, string]) => {
    const font = new FontFace(family, `url(/fonts/${file}.woff2)`)
    document.fonts.add(font)
    return font
  }
  const fonts = Object.entries(files).map((entry) => ({ entry, font: registerFont(entry) }))
  return () =>
    Promise.all(
      fonts.map((registered) => {
        // A `FontFace` that has failed can't be loaded again, so replace it.
        if (registered.font.status === 'error') {
          document.fonts.delete(registered.font)
          registered.font = registerFont(registered.entry)
        }
        return registered.font.load()
      }),
    )
}

/**
 * The same fonts as on phones, but at a quarter of the size: the files are compressed and only contain the letters of
 * the app's languages. They are in `public/` so that the page can preload them before the script runs.
 */
const loadTextFonts = register({
  PlusJakartaSans_Light: 'PlusJakartaSans-Light',
  PlusJakartaSans_Regular: 'PlusJakartaSans-Regular',
  PlusJakartaSans_SemiBold: 'PlusJakartaSans-SemiBold',
  PlusJakartaSans_Bold: 'PlusJakartaSans-Bold',
  PlusJakartaSans_ExtraBold: 'PlusJakartaSans-ExtraBold',
  RecoletaAlt_Regular: 'Fraunces-Regular',
  RecoletaAlt_SemiBold: 'Fraunces-SemiBold',
  RecoletaAlt_Bold: 'Fraunces-Bold',
})

// Registers the complete icon fonts. Browsers only load them for an icon that the smaller fonts below lack.
register({ Ionicons: 'Ionicons', FontAwesome5: 'FontAwesome5' })

/** Small fonts with only the icons that the app uses, so that loading them doesn't delay the first pictures. */
const iconFonts: Record<IconFamily, () => Promise<unknown>> = {
  Ionicons: register({ Ionicons: 'Ionicons-InUse' }),
  FontAwesome5: register({ FontAwesome5: 'FontAwesome5-InUse' }),
  Feather: register({ Feather: 'Feather' }),
  SimpleLineIcons: register({ SimpleLineIcons: 'SimpleLineIcons' }),
}

// Keep browsers from thickening bold texts, because their fonts are already bold.
document.documentElement.style.fontSynthesis = 'style'

async function loadTextFontsWithRetry() {
  try {
    await loadTextFonts()
  } catch {
    await wait(1000)
    await loadTextFonts()
  }
}

export function useTextFonts(): [boolean, Error | null] {
  const [state, setState] = useState<[boolean, Error | null]>([false, null])
  useEffect(() => {
    loadTextFontsWithRetry().then(
      () => setState([true, null]),
      (error) => setState([false, error]),
    )
  }, [])
  return state
}

const loadedFamilies = new Set(typeof FontFace === 'undefined' ? Object.keys(iconFonts) : [])
const listeners = new Set<() => void>()

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

async function loadIcons(family: IconFamily) {
  try {
    await iconFonts[family]()
  } catch {
    return // `useIconFont` tries again when the browser is back online.
  }
  loadedFamilies.add(family)
  for (const listener of [...listeners]) listener()
}

/** Returns whether the icon font has loaded. Before that, its icons would be drawn as empty boxes. */
export function useIconFont(family: IconFamily) {
  const isLoaded = useSyncExternalStore(subscribe, () => loadedFamilies.has(family))
  useEffect(() => {
    if (isLoaded) return
    const load = () => void loadIcons(family)
    load()
    window.addEventListener('online', load)
    return () => window.removeEventListener('online', load)
  }, [family, isLoaded])
  return isLoaded
}

export async function loadIconFonts() {
  await Promise.all((['Ionicons', 'FontAwesome5', 'Feather'] as const).map(loadIcons))
}

/**
 * Adds fonts for Cyrillic letters, which the app's own fonts lack. Browsers would otherwise draw them in a serif font.
 */
export const withFallback = (family?: string) => (family ? `${family}, system-ui, sans-serif` : family)
