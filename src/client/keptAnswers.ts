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
import { type Answer, readAnswer } from './readAnswer'
import { queryClient, twentyFourHours } from './serviceClient'

const LONGEST_AGE = 30 * twentyFourHours

interface KeptQuery {
  queryHash: string
  queryKey: unknown[]
  state: { status: string; errorUpdateCount: number; data: Answer; dataUpdatedAt: number }
}

interface KeptClient {
  clientState: { queries: KeptQuery[] }
}

const readAnyAnswer = record<Answer>({
  status: number,
  body: anything,
  headers: mapOf(text),
  route: optional(text),
})

/** Passes the same check as when it came. */
const readKeptAnswer: Reader<Answer> = (value) => {
  const answer = readAnyAnswer(value)
  const route = answer !== wrong && findRoute(appRouter, answer.route ?? '')
  if (!route) return wrong
  try {
    return readAnswer(route, answer)
  } catch {
    return wrong
  }
}

const readRecentTime: Reader<number> = (value) =>
  Date.now() - Number(value) < LONGEST_AGE ? number(value) : wrong

const readClient = record<KeptClient>({
  clientState: record<KeptClient['clientState']>({
    queries: listOf(
      record<KeptQuery>({
        queryHash: text,
        queryKey: listOf(anything),
        state: record<KeptQuery['state']>({
          // Whatever became of later calls.
          status: () => 'success',
          errorUpdateCount: () => 0,
          data: readKeptAnswer,
          dataUpdatedAt: readRecentTime,
        }),
      }),
    ),
  }),
})

/** What the query cache leaves to the next run. */
export const persistOptions = {
  persister: {
    ...queryCacheStoragePersister,
    async restoreClient() {
      const client = readClient(await queryCacheStoragePersister.restoreClient())
      // Releases before this one have put their name on it.
      return client === wrong ? undefined : ({ ...client, buster: '' } as unknown as PersistedClient)
    },
  },
  // Each answer has its own age.
  maxAge: Number.POSITIVE_INFINITY,
  dehydrateOptions: {
    // The last answer stays, also when the service has failed since.
    shouldDehydrateQuery: ({ state }: Pick<Query, 'state'>) => state.data !== undefined,
    // A paused mutation holds what was typed, a developer's code for instance.
    shouldDehydrateMutation: () => false,
  },
}

/** For what mustn't be lost even where the app is cut short: other changes are stored within a second. */
export function saveQueryCache() {
  void persistQueryClientSave({ ...persistOptions, queryClient })
  writeQueryCacheNow()
}
