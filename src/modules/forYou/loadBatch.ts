import { ViewerChangedError } from '@/client/contractClient'
import { api } from '@/client/serviceClient'
import type { ClientForYouItemGroup, ForYouFeedEntry } from '@/contract/records/forYou'
import { forYouFeedActions } from '@/state/slices/forYouFeedSlice'
import { forYouHistoryActions } from '@/state/slices/forYouHistorySlice'
import { selectCurrentLanguage } from '@/state/slices/persistedLocalDataSlice'
import { type AppDispatch, type RootState, store } from '@/state/store'

const getLanguage = () => selectCurrentLanguage(store.getState())

async function fetchGroups(): Promise<ClientForYouItemGroup[] | undefined> {
  const language = getLanguage()
  try {
    const { status, body } = await api.v1.forYou.getForYouItemGroups.query()
    // If the viewer has changed the language during the request, the response is in the previous language.
    if (language !== getLanguage()) return fetchGroups()
    return status === 200 && Array.isArray(body) ? body : undefined
  } catch (error) {
    return error instanceof ViewerChangedError ? fetchGroups() : undefined
  }
}

/**
 * Adds the next clip of each series to the feed. A series starts again after its last clip. Resolves to false if the
 * request fails.
 */
export const loadBatch = () => async (dispatch: AppDispatch, getState: () => RootState) => {
  const groups = await fetchGroups()
  if (!groups) return false
  // Read the history after the request, because another batch can have changed it in the meantime.
  const { viewedItems } = getState().forYouHistory
  const entries = groups.flatMap(({ items, ...series }): ForYouFeedEntry[] => {
    const viewed = viewedItems[series.seriesId] ?? []
    const [first] = items
    if (!first) return []
    const next = items.find(({ id }) => !viewed.includes(id))
    if (!next) dispatch(forYouHistoryActions.clearViewsForSeries(series))
    return [{ ...series, ...(next ?? first) }]
  })
  dispatch(
    forYouHistoryActions.batchSetViewedItems(entries.map(({ seriesId, id }) => ({ seriesId, itemId: id }))),
  )
  dispatch(forYouFeedActions.addBatchToFeed(entries))
  return true
}

let running: Promise<boolean> | undefined

/** Adds a batch of clips to the feed, or waits for the batch that is already loading. */
export function loadMore() {
  running ??= store.dispatch(loadBatch()).finally(() => {
    running = undefined
  })
  return running
}
