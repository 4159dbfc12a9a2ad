let known = Promise.resolve()
let announce: (() => void) | undefined

/** From now on requests wait: the identity provider hasn't told yet who the viewer is. */
export function holdRequests() {
  if (announce) return
  known = new Promise((resolve) => {
    announce = resolve
  })
}

export function releaseRequests() {
  announce?.()
  announce = undefined
}

export const untilViewerIsKnown = () => known
