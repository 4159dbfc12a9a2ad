const FADE_MS = 200

/** The HTML page contains the splash screen, so there is nothing to do. */
export function holdSplash() {}

export async function hideSplash() {
  const splash = document.getElementById('splash')
  if (!splash) return
  splash.style.opacity = '0'
  setTimeout(() => splash.remove(), FADE_MS)
}

export const doesSplashCoverModals = () => false
