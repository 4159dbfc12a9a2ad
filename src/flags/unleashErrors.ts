import type { UnleashClient } from 'unleash-proxy-client'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'

/** Returns the original error, because `sendErrorToSentry` recognizes lost connections by its message. */
const unwrap = (failure: unknown) =>
  typeof failure === 'object' && failure !== null && 'error' in failure ? failure.error : failure

/**
 * Reports every failure of the flag client. The first failure after a success is also reported as a "Flags Ready
 * Error".
 */
export function reportUnleashErrors(client: UnleashClient, config: object) {
  let isFailing = false

  client.on('error', (failure: unknown) => {
    const error = unwrap(failure)
    sendErrorToSentry({ name: 'SafeUnleashClient', error })
    sendErrorToSentry({
      name: 'UnleashEventManager: Event Listener Error',
      error,
      context: { extra: { ...config } },
    })
    if (!isFailing) {
      sendErrorToSentry({
        name: 'UnleashEventManager: Flags Ready Error',
        error,
        context: { extra: { ...config } },
      })
    }
    isFailing = true
  })
  client.on('recovered', () => {
    isFailing = false
  })
}
