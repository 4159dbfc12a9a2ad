import { useEffect, useState, useSyncExternalStore } from 'react'
import { wait } from '../network/wait'
import type { IconFamily } from './fonts'

/** Registers faces by family and file, and gives a function that loads them. */
function register(files: Record<string, string>) {
  if (typeof FontFace === 'undefined') return async () => {} // the page of the unit tests
  const registerFace = ([family, file]: [string, string]) => {
    const face = new FontFace(family, `url(/fonts/${file}.woff2)`)
    document.fonts.add(face)
    return face
  }
  const faces = Object.entries(files).map((entry) => ({ entry, face: registerFace(entry) }))
  return () =>
    Promise.all(
      faces.map((registered) => {
        // A face that has failed once never tries again.
        if (registered.face.status === 'error') {
          document.fonts.delete(registered.face)
          registered.face = registerFace(registered.entry)
        }
        return registered.face.load()
      }),
    )
}

/**
 * The phones' faces at a quarter of their size: without the letters of languages that the app doesn't speak, and
 * packed as woff2. They lie in `public/`, so that the page can ask for them before the script runs.
 */
const loadTextFaces = register({
  PlusJakartaSans_Light: 'PlusJakartaSans-Light',
  PlusJakartaSans_Regular: 'PlusJakartaSans-Regular',
  PlusJakartaSans_SemiBold: 'PlusJakartaSans-SemiBold',
  PlusJakartaSans_Bold: 'PlusJakartaSans-Bold',
  PlusJakartaSans_ExtraBold: 'PlusJakartaSans-ExtraBold',
  RecoletaAlt_Regular: 'Fraunces-Regular',
  RecoletaAlt_SemiBold: 'Fraunces-SemiBold',
  RecoletaAlt_Bold: 'Fraunces-Bold',
})

// Whole sets, which a browser asks for only when it draws a glyph that the faces after them lack.
register({ Ionicons: 'Ionicons', FontAwesome5: 'FontAwesome5' })

/** The glyphs that the app names itself: the whole sets would hold up the first pictures. */
const iconFaces: Record<IconFamily, () => Promise<unknown>> = {
  Ionicons: register({ Ionicons: 'Ionicons-InUse' }),
  FontAwesome5: register({ FontAwesome5: 'FontAwesome5-InUse' }),
  Feather: register({ Feather: 'Feather' }),
  SimpleLineIcons: register({ SimpleLineIcons: 'SimpleLineIcons' }),
}

// Each weight is a face of its own, which a browser would otherwise embolden once more. None is slanted.
document.documentElement.style.fontSynthesis = 'style'

/** A download may break off. */
async function loadTwice() {
  try {
    await loadTextFaces()
  } catch {
    await wait(1000)
    await loadTextFaces()
  }
}

export function useTextFonts(): [boolean, Error | null] {
  const [state, setState] = useState<[boolean, Error | null]>([false, null])
  useEffect(() => {
    loadTwice().then(
      () => setState([true, null]),
      (error) => setState([false, error]),
    )
  }, [])
  return state
}

const loadedFamilies = new Set(typeof FontFace === 'undefined' ? Object.keys(iconFaces) : [])
const watchers = new Set<() => void>()

function watch(watcher: () => void) {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

async function loadIcons(family: IconFamily) {
  try {
    await iconFaces[family]()
  } catch {
    return // until the line is back
  }
  loadedFamilies.add(family)
  for (const watcher of [...watchers]) watcher()
}

/** Drawn without its face, an icon is an empty box. */
export function useIconFont(family: IconFamily) {
  const isLoaded = useSyncExternalStore(watch, () => loadedFamilies.has(family))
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

/** The faces hold no Cyrillic letters; without a name to go on to, a browser draws those in its serif face. */
export const withFallback = (face?: string) => (face ? `${face}, system-ui, sans-serif` : face)
