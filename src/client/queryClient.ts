import { onlineManager, type Query, QueryCache, QueryClient, type QueryKey } from '@tanstack/react-query'
import { onNetworkChange } from '@/platform/network/network'
import { isFetchError } from './contractClient'
import { isTemporaryFailure, readRetryAfterMs, retryQueue } from './retry'
import type { ServiceResponse } from './serviceResponse'

export const oneMinute = 60_000
export const fifteenMinutes = 15 * oneMinute
export const oneHour = 60 * oneMinute
export const twentyFourHours = 24 * oneHour

// React Query's default listener only works in browsers, and doesn't notice that the app was launched offline.
onlineManager.setEventListener((setOnline) =>
  onNetworkChange(({ isConnected }) => setOnline(isConnected !== false)),
)

const MAX_QUICK_RETRIES = 3

/** True for a request without a valid response. An error page of a failing service counts as a response. */
const isConnectionError = (failure: unknown) =>
  isFetchError(failure) && !isTemporaryFailure({ status: Number(failure.cause) })

/** Covers short interruptions, before the screen shows an error. `repeatQuery` handles all longer failures. */
const isQuickRetryNeeded = (failures: number, failure: unknown) =>
  isConnectionError(failure) &&
  onlineManager.isOnline() &&
  !retryQueue.isOutage &&
  failures < MAX_QUICK_RETRIES

type AnyQuery = Query<unknown, unknown, unknown>

/** True if a screen uses the query and a retry may help. After a 404, the requested record doesn't exist. */
const isRetryNeeded = (query: AnyQuery) =>
  query.isActive() &&
  query.state.status === 'error' &&
  (query.state.error as Partial<ServiceResponse>).status !== 404

/** Repeats a failed query until it succeeds. */
function repeatQuery(query: AnyQuery, { status, headers }: Partial<ServiceResponse>) {
  // A 429 can be about this route alone, so wait even if others work. After a 503, `retryQueue` delays all requests until
  // one succeeds.
  const minDelayMs = status === 429 ? readRetryAfterMs(new Headers(headers)) : 0
  retryQueue.add(
    async () => {
      if (!isRetryNeeded(query)) return 'cancelled'
      return query.fetch({ ...query.options, retry: false }).then(
        () => 'done',
        () => 'unreachable',
      )
    },
    { key: query, minDelayMs },
  )
}

export const queryClient = new QueryClient({
  queryCache: new QueryCache({
    onError: (failure, query) => repeatQuery(query, failure as Partial<ServiceResponse>),
    onSuccess: (_, query) => retryQueue.remove(query),
  }),
  defaultOptions: {
    queries: {
      gcTime: Number.POSITIVE_INFINITY,
      // Offline requests fail immediately instead of being paused, so that the screen can show an error.
      networkMode: 'always',
      refetchOnReconnect: true,
      refetchOnWindowFocus: false,
      retry: isQuickRetryNeeded,
    },
    mutations: { networkMode: 'always' },
  },
})

/**
 * For "Try again" buttons. Cancels a pending request, because otherwise the refetch would wait for its response instead
 * of sending a new request.
 */
export async function retryQuery(queryKey: QueryKey) {
  await queryClient.cancelQueries({ queryKey, exact: true })
  await queryClient.refetchQueries({ queryKey, exact: true })
}
