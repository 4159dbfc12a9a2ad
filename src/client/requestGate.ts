let viewerIsKnown = Promise.resolve()
let resolveViewer: (() => void) | undefined

/** Makes requests wait until the sign-in provider has reported the viewer. */
export function pauseRequests() {
  if (resolveViewer) return
  viewerIsKnown = new Promise((resolve) => {
    resolveViewer = resolve
  })
}

export function resumeRequests() {
  resolveViewer?.()
  resolveViewer = undefined
}

export const untilViewerIsKnown = () => viewerIsKnown
