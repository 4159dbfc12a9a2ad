import type { Query } from '@tanstack/react-query'
import { type PersistedClient, persistQueryClientSave } from '@tanstack/react-query-persist-client'
import { appRouter } from '@/contract/appRouter'
import { findRoute } from '@/contract/builder'
import {
  anything,
  listOf,
  mapOf,
  number,
  optional,
  type Reader,
  record,
  text,
  wrong,
} from '@/contract/readers'
import { queryCacheStoragePersister, writeQueryCacheNow } from '@/state/storage/queryCacheStoragePersister'
import { queryClient, twentyFourHours } from './serviceClient'
import { readResponse, type ServiceResponse } from './serviceResponse'

const LONGEST_AGE = 30 * twentyFourHours

interface StoredQuery {
  queryHash: string
  queryKey: unknown[]
  state: { status: string; errorUpdateCount: number; data: ServiceResponse; dataUpdatedAt: number }
}

interface StoredCache {
  clientState: { queries: StoredQuery[] }
}

const readAnyResponse = record<ServiceResponse>({
  status: number,
  body: anything,
  headers: mapOf(text),
  route: optional(text),
})

/** Validates a stored response like a new one: this release may expect another format. */
const readStoredResponse: Reader<ServiceResponse> = (value) => {
  const answer = readAnyResponse(value)
  const route = answer !== wrong && findRoute(appRouter, answer.route ?? '')
  if (!route) return wrong
  try {
    return readResponse(route, answer)
  } catch {
    return wrong
  }
}

const readRecentTime: Reader<number> = (value) =>
  Date.now() - Number(value) < LONGEST_AGE ? number(value) : wrong

const readClient = record<StoredCache>({
  clientState: record<StoredCache['clientState']>({
    queries: listOf(
      record<StoredQuery>({
        queryHash: text,
        queryKey: listOf(anything),
        state: record<StoredQuery['state']>({
          // A later refetch may have failed, but the stored data is still good.
          status: () => 'success',
          errorUpdateCount: () => 0,
          data: readStoredResponse,
          dataUpdatedAt: readRecentTime,
        }),
      }),
    ),
  }),
})

export const persistOptions = {
  persister: {
    ...queryCacheStoragePersister,
    async restoreClient() {
      const client = readClient(await queryCacheStoragePersister.restoreClient())
      // React Query only restores a cache with the expected `buster`.
      return client === wrong ? undefined : ({ ...client, buster: '' } as unknown as PersistedClient)
    },
  },
  // `readRecentTime` limits the age of each response instead.
  maxAge: Number.POSITIVE_INFINITY,
  dehydrateOptions: {
    // By default, React Query drops a response if a later refetch has failed.
    shouldDehydrateQuery: ({ state }: Pick<Query, 'state'>) => state.data !== undefined,
    // A paused mutation can contain a password that the viewer has typed.
    shouldDehydrateMutation: () => false,
  },
}

/** Stores the cache now instead of within a second, for changes that must survive if the app is killed. */
export function saveQueryCache() {
  void persistQueryClientSave({ ...persistOptions, queryClient })
  writeQueryCacheNow()
}
