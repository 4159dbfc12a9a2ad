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
  const { query, answer, allSeriesDetails, sections } = useHomeShelves()
  const { isSettled, isVariant } = useFontsAndSpacingTest({
    hasContent: answer !== undefined,
    isKept: answer !== undefined && query.dataUpdatedAt < STARTED_AT,
  })

  useHomeVisits({ hasShelves: answer !== undefined })

  useEffect(() => {
    if (answer) store.dispatch(updateAllSeries(Object.values(allSeriesDetails)))
  }, [answer, allSeriesDetails])

  const unexpectedStatus = query.data && !answer ? query.data.status : undefined
  useEffect(() => {
    if (unexpectedStatus === undefined) return
    sendErrorToSentry({
      name: 'DiscoveryError',
      error: 'Need to handle discovery failure case',
      context: { extra: { status: unexpectedStatus } },
    })
  }, [unexpectedStatus])

  const content = isSettled ? answer : undefined
  const hasPictures = useFirstPictures(content, sections)

  if (!query.isPending && !answer)
    return <ErrorState isRetrying={query.isFetching} onRetry={() => void query.refetch()} />
  return (
    <>
      {content && (
        <HomeList
          answer={content}
          sections={sections}
          isRefetching={query.isRefetching}
          refetch={query.refetch}
          isUpdateFontsAndSpacingVariant={isVariant}
        />
      )}
      <HomeSkeleton isOver={content !== undefined && hasPictures} />
    </>
  )
}
