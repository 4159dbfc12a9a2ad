import type { UnleashClient } from 'unleash-proxy-client'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'

/** The client wraps what went wrong, and the reporter must see it to leave out lost connections. */
const unwrap = (failure: unknown) =>
  typeof failure === 'object' && failure !== null && 'error' in failure ? failure.error : failure

/** Reports the client's failures, and apart from them each change from working to failing. */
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
