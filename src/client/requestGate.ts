let known = Promise.resolve()
let announce: (() => void) | undefined

/** Makes requests wait until the sign-in provider has reported the viewer. */
export function pauseRequests() {
  if (announce) return
  known = new Promise((resolve) => {
    announce = resolve
  })
}

export function resumeRequests() {
  announce?.()
  announce = undefined
}

export const untilViewerIsKnown = () => known
