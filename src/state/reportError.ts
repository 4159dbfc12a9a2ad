export type ErrorReport = {
  /** Name of the report; also the name of the event that is tracked with it. */
  name: string
  error: unknown
  context?: { extra?: Record<string, unknown>; tags?: Record<string, string> }
  level?: 'warning' | 'error'
}

let reporter: ((report: ErrorReport) => void) | undefined
const waiting: ErrorReport[] = []

/** The reporter stands in a layer above and needs the stores below it, so it registers itself here. */
export function setErrorReporter(newReporter: (report: ErrorReport) => void) {
  reporter = newReporter
  for (const report of waiting.splice(0)) newReporter(report)
}

export function reportError(report: ErrorReport) {
  if (reporter) reporter(report)
  else waiting.push(report)
}
