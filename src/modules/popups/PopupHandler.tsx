import { useEffect } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { useAppSelector } from '@/state/hooks'
import { popupHandlerSelector, popupScheduleActions } from '@/state/slices/popupScheduleSlice'
import { startAppListening, store } from '@/state/store'
import { popupService } from './popupService'

const EVALUATION_DELAY_MS = 1000
/**
 * After this time the lock `isEvaluating` is released. The lock is persisted: if the app is killed while the lock is
 * set, it would otherwise block all popups of later launches.
 */
const LOCK_TIMEOUT_MS = 3000

const { addItemViewHistory, removePopupsByIds, schedulePopup, setIsEvaluating } = popupScheduleActions

/** Removes popups that have been shown often enough, and shows the next one that is due. */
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

/** Checks the queue of popups again whenever something changes that can make a popup due. */
export function PopupHandler() {
  const { popupItems, currentScreen, isIterableInAppMessageVisible, isEvaluating } =
    useAppSelector(popupHandlerSelector)
  const isWaiting = !isIterableInAppMessageVisible && Object.keys(popupItems).length > 0

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change needs another evaluation
  useEffect(() => {
    if (!isWaiting) return
    const timer = setTimeout(evaluate, EVALUATION_DELAY_MS)
    return () => clearTimeout(timer)
  }, [isWaiting, popupItems, currentScreen, isEvaluating])

  useEffect(() => {
    if (!isEvaluating) return
    const timer = setTimeout(() => store.dispatch(setIsEvaluating(false)), LOCK_TIMEOUT_MS)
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
