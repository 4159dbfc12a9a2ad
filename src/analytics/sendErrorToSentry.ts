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

/**
 * Errors aren't reported if their message contains one of these texts. They are caused by lost connections, timeouts or
 * cancelled requests.
 */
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
  // From `fetch` on phones.
  'fetch failed',
  // From Branch, the deep link service.
  'network connectivity',
  'the branch servers',
  'check your internet connectivity',
  // From `fetch` in browsers.
  'failed to fetch',
  'networkerror when attempting to fetch',
  // From `readResponse`.
  'html from a captive portal',
]

/** Reports an unexpected error to the error service, and tracks it as an event. */
export function sendErrorToSentry({ name, error, context, level = 'error' }: ErrorReport) {
  const report = new CustomError(name, error)
  const message = report.message.toLowerCase()
  if (expectedFailures.some((text) => message.includes(text))) return
  captureError(report, { ...context, level })
  trackInfo(name, { error, context })
}

// `index.ts` imports this module first, so that all crashes are reported.
startErrorService()
setErrorReporter(sendErrorToSentry)
