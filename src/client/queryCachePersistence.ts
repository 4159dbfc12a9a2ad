import type { Query } from '@tanstack/react-query'
import { type PersistedClient, persistQueryClientSave } from '@tanstack/react-query-persist-client'
import { appRouter } from '@/contract/appRouter'
import { findRoute } from '@/contract/builder'
import {
  anyValue,
  INVALID,
  listOf,
  mapOf,
  number,
  object,
  optional,
  type Reader,
  string,
} from '@/contract/readers'
import { queryCacheStoragePersister, writeQueryCacheNow } from '@/state/storage/queryCacheStoragePersister'
import { queryClient, twentyFourHours } from './queryClient'
import { readResponse, type ServiceResponse } from './serviceResponse'

const MAX_AGE_MS = 30 * twentyFourHours

interface StoredQuery {
  queryHash: string
  queryKey: unknown[]
  state: { status: string; errorUpdateCount: number; data: ServiceResponse; dataUpdatedAt: number }
}

interface StoredCache {
  clientState: { queries: StoredQuery[] }
}

const readStoredRecord = object<ServiceResponse>({
  status: number,
  body: anyValue,
  headers: mapOf(string),
  route: optional(string),
})

/** Validates a stored response, because an older release may have stored it in another format. */
const readStoredResponse: Reader<ServiceResponse> = (value) => {
  const response = readStoredRecord(value)
  const route = response !== INVALID && findRoute(appRouter, response.route ?? '')
  if (!route) return INVALID
  try {
    return readResponse(route, response)
  } catch {
    return INVALID
  }
}

/** Rejects old responses. Those from the future count as a day old, because the device clock was ahead at that time. */
const readRecentTime: Reader<number> = (value) => {
  const ageMs = Date.now() - Number(value)
  if (ageMs < 0) return Date.now() - twentyFourHours
  return ageMs < MAX_AGE_MS ? number(value) : INVALID
}

const readStoredCache = object<StoredCache>({
  clientState: object<StoredCache['clientState']>({
    queries: listOf(
      object<StoredQuery>({
        queryHash: string,
        queryKey: listOf(anyValue),
        state: object<StoredQuery['state']>({
          // Stored data is valid, even if the last attempt to refresh it has failed.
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
      const cache = readStoredCache(await queryCacheStoragePersister.restoreClient())
      return cache === INVALID ? undefined : (cache as unknown as PersistedClient)
    },
  },
  // Disables React Query's age limit for the whole cache, because `readRecentTime` checks the age of each response.
  maxAge: Number.POSITIVE_INFINITY,
  dehydrateOptions: {
    // Store a response even if a later refetch has failed. By default, React Query would not store it.
    shouldDehydrateQuery: ({ state }: Pick<Query, 'state'>) => state.data !== undefined,
    // Never store mutations, because they can contain a password that the viewer has typed.
    shouldDehydrateMutation: () => false,
  },
}

/**
 * Writes the query cache immediately instead of within a second. Call it after changes that must not be lost if the app
 * is killed.
 */
export function saveQueryCache() {
  void persistQueryClientSave({ ...persistOptions, queryClient })
  writeQueryCacheNow()
}
