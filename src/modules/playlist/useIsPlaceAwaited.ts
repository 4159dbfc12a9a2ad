import { useEffect, useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { SeriesProgress } from '@/contract/records/progress'
import { getProgressWhenAsked, type ShelvesAnswer } from '@/modules/discovery'
import { isPlaceFounded, refreshSeriesProgress } from '@/modules/series'
import { STARTED_AT } from '@/platform/startStamp'
import { useAppSelector, useUser } from '@/state/hooks'
import { store } from '@/state/store'

/** All in ms. */
const LONGEST_WAIT = 1000
const TIME_LIMIT = 10_000
const FIRST_PAUSE = 250
const LONGEST_PAUSE = 30_000

/** Home may not have taken over yet what the shelves have told in this run. */
function findToldProgress(userId: string) {
  const shelves = queryClient.getQueryCache().findAll({ queryKey: queryKeys.shelves.all._def })
  const told = shelves.find(
    ({ queryKey, state }) => queryKey.includes(userId) && state.dataUpdatedAt >= STARTED_AT,
  )
  return (told?.state.data as ShelvesAnswer | undefined)?.body.seriesInProgress
}

/** Asks until the service has told how far the viewer is in each series; gives a function that ends it. */
function askForProgress(userId: string) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOver = false

  const told = findToldProgress(userId)
  const progressWhenAsked = told ? getProgressWhenAsked() : store.getState().seriesProgress

  const take = (seriesInProgress: Record<string, SeriesProgress>) =>
    refreshSeriesProgress({ userId, seriesInProgress, progressWhenAsked })

  async function ask(pause: number) {
    try {
      const { body } = await api.v1.series.progress.all.queryOrFail({
        query: { userId },
        timeLimit: TIME_LIMIT,
      })
      if (!isOver) take(body)
    } catch {
      if (!isOver) timer = setTimeout(ask, pause, Math.min(2 * pause, LONGEST_PAUSE))
    }
  }

  if (told) take(told)
  else void ask(FIRST_PAUSE)
  return () => {
    isOver = true
    clearTimeout(timer)
  }
}

/**
 * The viewer goes on where the device knows them to be. Where it knows nothing the service is heard first, but nobody
 * waits long for that. Either way it is asked: who has begun without it is led to their place when it is told.
 */
export function useIsPlaceAwaited(seriesId: number) {
  const { userId } = useUser()
  const isTold = useAppSelector(({ session }) => session.isProgressTold)
  const [isHeld] = useState(() => isPlaceFounded(store.getState().seriesProgress[seriesId]))
  const [isWaitOver, setIsWaitOver] = useState(false)

  useEffect(() => {
    if (isTold || !seriesId || !userId) return
    const timer = setTimeout(() => setIsWaitOver(true), LONGEST_WAIT)
    const stopAsking = askForProgress(userId)
    return () => {
      clearTimeout(timer)
      stopAsking()
    }
  }, [isTold, seriesId, userId])

  return !isTold && !isHeld && !isWaitOver
}
