import { useEffect, useEffectEvent, useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { queryClient, START_TIME_LIMIT } from '@/client/serviceClient'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { type ShelvesAnswer, shelvesQuery } from '@/modules/discovery'
import { STARTED_AT } from '@/platform/startStamp'
import { withTimeLimit } from '@/platform/timeLimit'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'

const readHeld = (seriesId: number) => store.getState().seriesProgress[seriesId]

/** A record may hold no more than a choice or a countdown. */
const hasPlace = (seriesId: number) => Number(readHeld(seriesId)?.currentEpisodeId) >= 0

/** Whichever shelves were asked for in this run: while they count, their answer tells all progress of the viewer. */
function findAnswer(userId: string) {
  const shelves = queryClient.getQueryCache().findAll({ queryKey: queryKeys.shelves.all._def })
  const told = shelves.find(
    ({ queryKey, state: { dataUpdatedAt, isInvalidated } }) =>
      queryKey.includes(userId) && dataUpdatedAt >= STARTED_AT && !isInvalidated,
  )
  return told?.state.data as ShelvesAnswer | undefined
}

function mayBeTold(seriesId: number) {
  const { userId } = store.getState().user
  if (!seriesId || !userId || hasPlace(seriesId)) return false
  const answer = findAnswer(userId)
  return !answer || answer.body.seriesInProgress?.[seriesId] !== undefined
}

/**
 * What the device knows of the viewer's place when the player opens. Where it knows nothing the service is heard
 * first: the player's reports would overwrite what another device, or this one before it was wiped, has told.
 */
export function useProgressAtStart(seriesId: number, seriesSlug: string) {
  const language = useCurrentLanguage()
  // What is written while episodes play doesn't move the start.
  const [known, setKnown] = useState(() => ({
    progress: readHeld(seriesId),
    isAwaited: mayBeTold(seriesId),
  }))
  const { isAwaited } = known

  const ask = useEffectEvent(async () => {
    const { user, persistedLocalData, onboarding } = store.getState()
    const { userId } = user
    const { discoveryShownCount } = persistedLocalData
    const { genreSelected } = onboarding
    // The start has asked already: this only joins the wait.
    const query = shelvesQuery({ userId, language, discoveryShownCount, genreSelected })
    return findAnswer(userId) ?? withTimeLimit(START_TIME_LIMIT, () => queryClient.fetchQuery(query))
  })
  useEffect(() => {
    if (!isAwaited) return
    let isOpen = true
    const start = (answer?: ShelvesAnswer) => {
      if (!isOpen) return
      const told = answer?.body.seriesInProgress?.[seriesId]
      if (told && !hasPlace(seriesId)) {
        const held = readHeld(seriesId)
        const isAutoUnlock = held?.isAutoUnlock ?? told.isAutoUnlock
        const countdownExpiresAt = held?.countdownExpiresAt ?? told.countdownExpiresAt
        const newProgress = { ...told, isAutoUnlock, countdownExpiresAt }
        store.dispatch(updateLocalSeriesProgress({ seriesId, seriesSlug, newProgress }))
      }
      setKnown({ progress: readHeld(seriesId), isAwaited: false })
    }
    ask().then(start, () => start())
    return () => {
      isOpen = false
    }
  }, [isAwaited, seriesId, seriesSlug])

  return known
}
