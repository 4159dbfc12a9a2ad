import { onlineManager, QueryCache, QueryClient, type QueryKey } from '@tanstack/react-query'
import { appRouter } from '@/contract/appRouter'
import { onNetworkChange } from '@/platform/network'
import { appConfigVariables, forThisEnvironment, runtimeEnvVariables } from '@/state/configuration'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { cachedDeviceInfo } from './cachedDeviceInfo'
import { createContractClient, type FailureState, isFetchError } from './contractClient'
import { untilViewerIsKnown } from './knownViewer'
import { requestHeaders } from './requestHeaders'
import { renewIdToken } from './resolveIdToken'
import { signIn } from './signIn'

export const oneMinute = 60_000
export const fifteenMinutes = 15 * oneMinute
export const oneHour = 60 * oneMinute
export const twentyFourHours = 24 * oneHour

/** Of a request that holds up the first screen. */
export const START_TIME_LIMIT = 10_000

export const getOrvaneServerUrl = () =>
  runtimeEnvVariables.overrideOrvaneEndpoint ||
  localStorage.get('orvaneServerUrl') ||
  forThisEnvironment(appConfigVariables.orvaneServer)

const toKebabCase = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)

/** Android sends no request with a header outside of ASCII, and phones have names like "小米平板". */
const toHeaderText = (fact: string) => fact.replace(/[^ -~]+/g, encodeURIComponent)

export const api = createContractClient(appRouter, {
  baseUrl: getOrvaneServerUrl(),
  baseHeaders: {
    dev: 'false',
    ...Object.fromEntries(
      Object.entries(cachedDeviceInfo.getDeviceInfo()).map(([name, fact]) => [
        toKebabCase(name),
        toHeaderText(fact),
      ]),
    ),
  },
  requestHeaders,
  untilViewerIsKnown,
  // Who has just logged in is it at once, and the store's viewer a moment later.
  getViewerId: () => signIn.currentUser()?.uid ?? store.getState().user.userId,
  renewToken: renewIdToken,
})

const FIRST_PAUSE = 2000

/** For `refetchInterval`: a query that has failed is made again by itself, after longer and longer pauses. */
export const untilItSucceeds = ({ state }: { state: FailureState }) =>
  state.status === 'error' && Math.min(FIRST_PAUSE * 2 ** (state.errorUpdateCount - 1), oneMinute)

// By itself it knows a browser's network alone, and only once that has changed.
onlineManager.setEventListener((setOnline) =>
  onNetworkChange(({ isConnected }) => setOnline(isConnected !== false)),
)

const MAX_RETRIES = 3

export const queryClient = new QueryClient({
  queryCache: new QueryCache({
    // Otherwise the first pause after a later failure would be as long as the last one of this trouble.
    onSuccess(_, query) {
      if (query.state.errorUpdateCount > 0) query.setState({ errorUpdateCount: 0 })
    },
  }),
  defaultOptions: {
    queries: {
      gcTime: Number.POSITIVE_INFINITY,
      // Without a network a call fails at once, so that the screen can say so, and is made again on its return.
      networkMode: 'always',
      refetchOnReconnect: true,
      refetchOnWindowFocus: false,
      retry: (failures, failure) =>
        isFetchError(failure) && onlineManager.isOnline() && failures < MAX_RETRIES,
    },
    mutations: { networkMode: 'always' },
  },
})

/** For "try again": a call that still waits for its answer is made anew, too. */
export async function askAnew(queryKey: QueryKey) {
  await queryClient.cancelQueries({ queryKey, exact: true })
  await queryClient.refetchQueries({ queryKey, exact: true })
}
