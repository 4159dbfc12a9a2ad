import type { UnleashClient } from 'unleash-proxy-client'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'

/** Returns the original error, by whose message `sendErrorToSentry` recognizes lost connections. */
const unwrap = (failure: unknown) =>
  typeof failure === 'object' && failure !== null && 'error' in failure ? failure.error : failure

/** Reports every failure of the client, and the first one after a success under an additional name. */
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
