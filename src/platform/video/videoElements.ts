/** After one of these events, browsers allow sound. Swipes don't count as interactions. */
export const interactions = ['click', 'keydown'] as const

/** One element for each player of the next reel. */
const spareElements: HTMLVideoElement[] = []

/**
 * Creates the elements of the next players in advance. WebKit only allows sound for an element that existed during an
 * interaction, and was unmuted by it. The first series starts some seconds after the viewer's last tap.
 */
export function prepareVideoElements() {
  while (spareElements.length < 3) spareElements.push(document.createElement('video'))
  const allowSound = () => {
    for (const element of spareElements) {
      element.muted = true
      element.muted = false
    }
  }
  for (const interaction of interactions) {
    document.addEventListener(interaction, allowSound, { capture: true, passive: true })
  }
}

export function takeVideoElement() {
  const newElement = document.createElement('video')
  spareElements.push(newElement)
  return spareElements.shift() ?? newElement
}
