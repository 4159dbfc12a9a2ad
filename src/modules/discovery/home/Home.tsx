import { useEffect } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { ErrorState } from '@/components/ErrorState'
import { STARTED_AT } from '@/platform/launch/startStamp'
import { updateAllSeries } from '@/state/slices/seriesDetailsSlice'
import { store } from '@/state/store'
import { HomeList } from './HomeList'
import { HomeSkeleton } from './HomeSkeleton'
import { useFirstPictures } from './useFirstPictures'
import { useFontsAndSpacingTest } from './useFontsAndSpacingTest'
import { useHomeShelves } from './useHomeShelves'
import { useHomeVisits } from './useHomeVisits'

export function Home() {
  const { query, response, allSeriesDetails, sections } = useHomeShelves()
  const { isSettled, isVariant } = useFontsAndSpacingTest({
    hasContent: response !== undefined,
    isStored: response !== undefined && query.dataUpdatedAt < STARTED_AT,
  })

  useHomeVisits({ hasShelves: response !== undefined })

  useEffect(() => {
    if (response) store.dispatch(updateAllSeries(Object.values(allSeriesDetails)))
  }, [response, allSeriesDetails])

  const unexpectedStatus = query.data && !response ? query.data.status : undefined
  useEffect(() => {
    if (unexpectedStatus === undefined) return
    sendErrorToSentry({
      name: 'DiscoveryError',
      error: 'Need to handle discovery failure case',
      context: { extra: { status: unexpectedStatus } },
    })
  }, [unexpectedStatus])

  const content = isSettled ? response : undefined
  const hasPictures = useFirstPictures(content, sections)

  if (query.isFetchedAfterMount && !response)
    return <ErrorState isRetrying={query.isFetching} onRetry={() => void query.refetch()} />
  return (
    <>
      {content && (
        <HomeList
          response={content}
          sections={sections}
          isRefetching={query.isRefetching}
          refetch={query.refetch}
          isUpdateFontsAndSpacingVariant={isVariant}
        />
      )}
      <HomeSkeleton isHidden={content !== undefined && hasPictures} />
    </>
  )
}
