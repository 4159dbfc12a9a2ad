import { captureError, startErrorService } from '@/platform/services/errorService'
import { type ErrorReport, setErrorReporter } from '@/state/reportError'
import { trackInfo } from './trackInfo'

class CustomError extends Error {
  constructor(
    override readonly name: string,
    error: unknown,
  ) {
    if (error instanceof Error) {
      super(error.message)
      this.stack = error.stack
    } else if (typeof error === 'string') {
      super(error)
    } else {
      super('Unknown error', { cause: error })
    }
  }
}

/** Expected on a phone: lost connections, time limits and calls that were given up. In lower case. */
const expectedFailures = [
  'network request failed',
  'a network error has occurred, please try again',
  'a network error (such as timeout, interrupted connection or unreachable host) has occurred',
  'connection appears to be offline',
  'the network connection was lost',
  'network error',
  'aborterror',
  'request aborted',
  'client is offline',
  'timeout exceeded',
  'cancelled',
  // What phones say in place of the first one.
  'fetch failed',
  // What the link service says.
  'network connectivity',
  'the branch servers',
  'check your internet connectivity',
  // What browsers say.
  'failed to fetch',
  'networkerror when attempting to fetch',
  'html from a captive portal',
]

/** Reports a failure to the error service and among the tracked events. Never fails towards its caller. */
export function sendErrorToSentry({ name, error, context, level = 'error' }: ErrorReport) {
  const report = new CustomError(name, error)
  const message = report.message.toLowerCase()
  if (expectedFailures.some((text) => message.includes(text))) return
  captureError(report, { ...context, level })
  trackInfo(name, { error, context })
}

// The bundle's entry imports this module, so that crashes and the layers below are reported from the start.
startErrorService()
setErrorReporter(sendErrorToSentry)
