const FADE_MS = 200

/** Does nothing, because the HTML page already shows the splash screen. */
export function holdSplash() {}

export async function hideSplash() {
  const splash = document.getElementById('splash')
  if (!splash) return
  splash.style.opacity = '0'
  setTimeout(() => splash.remove(), FADE_MS)
}

export const doesSplashCoverModals = () => false
