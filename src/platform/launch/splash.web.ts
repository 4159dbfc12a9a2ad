const FADE_MS = 200

/** The page shows its own launch picture until the app is ready. */
export function holdSplash() {}

export async function hideSplash() {
  const splash = document.getElementById('splash')
  if (!splash) return
  splash.style.opacity = '0'
  setTimeout(() => splash.remove(), FADE_MS)
}

export const doesSplashCoverModals = () => false
