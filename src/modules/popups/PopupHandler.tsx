import { useEffect } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { useAppSelector } from '@/state/hooks'
import { popupHandlerSelector, popupScheduleActions } from '@/state/slices/popupScheduleSlice'
import { startAppListening, store } from '@/state/store'
import { popupService } from './popupService'

const EVALUATION_DELAY = 1000
/** An app that ended while the queue was locked has left it so. */
const LOCK_LIMIT = 3000

const { addItemViewHistory, removePopupsByIds, schedulePopup, setIsEvaluating } = popupScheduleActions

/** Removes the popups that have been shown often enough, and shows the first of those whose time has come. */
function evaluate() {
  const { popupItems, lastPopupShownAtMs, isEvaluating } = store.getState().popupSchedule
  if (isEvaluating) return

  const ids: string[] = []
  const candidates = Object.values(popupItems).filter((item) => {
    const { remove, reason } = popupService.shouldRemoveItem(item)
    if (!remove) return popupService.shouldShowItem(item, lastPopupShownAtMs)
    ids.push(item.id)
    trackInfo('popup_scheduler-remove', { ...item, reason })
    return false
  })
  if (ids.length > 0) store.dispatch(removePopupsByIds({ ids }))

  const [next] = candidates.sort(popupService.sortPopupItems)
  if (!next) return
  trackInfo('popup_scheduler-show', next)
  store.dispatch(addItemViewHistory({ id: next.id }))
  popupService.navigateToPopup(next.navigationData)
}

/** Looks at the queue of popups a moment after something has changed that may let one show. */
export function PopupHandler() {
  const { popupItems, currentScreen, isIterableInAppMessageVisible, isEvaluating } =
    useAppSelector(popupHandlerSelector)
  const isWaiting = !isIterableInAppMessageVisible && Object.keys(popupItems).length > 0

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change asks for another look
  useEffect(() => {
    if (!isWaiting) return
    const timer = setTimeout(evaluate, EVALUATION_DELAY)
    return () => clearTimeout(timer)
  }, [isWaiting, popupItems, currentScreen, isEvaluating])

  useEffect(() => {
    if (!isEvaluating) return
    const timer = setTimeout(() => store.dispatch(setIsEvaluating(false)), LOCK_LIMIT)
    return () => clearTimeout(timer)
  }, [isEvaluating])

  useEffect(
    () =>
      startAppListening({
        actionCreator: schedulePopup,
        effect: ({ payload }) => trackInfo('popup_scheduler-add_item', payload),
      }),
    [],
  )

  return null
}
