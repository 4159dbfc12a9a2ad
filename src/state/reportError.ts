export type ErrorReport = {
  /** Each report is also tracked as an analytics event with this name. */
  name: string
  error: unknown
  context?: { extra?: Record<string, unknown>; tags?: Record<string, string> }
  level?: 'warning' | 'error'
}

let reporter: ((report: ErrorReport) => void) | undefined
const waiting: ErrorReport[] = []

/** The reporter imports the store, so it registers itself here to avoid a circular import. */
export function setErrorReporter(newReporter: (report: ErrorReport) => void) {
  reporter = newReporter
  for (const report of waiting.splice(0)) newReporter(report)
}

export function reportError(report: ErrorReport) {
  if (reporter) reporter(report)
  else waiting.push(report)
}
