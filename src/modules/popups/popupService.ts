import { type Href, router } from 'expo-router'
import type { PopupItem, popupTypeLiterals } from '@/state/slices/popupScheduleSlice'

/** Popups with a lower number are shown first. */
export const popupTypePriority: Record<(typeof popupTypeLiterals)[number], number> = {
  informationUrgent: 2,
  marketing: 3,
  informationNormal: 4,
}

export const popupService = {
  sortPopupItems: (a: PopupItem, b: PopupItem) =>
    popupTypePriority[a.type] - popupTypePriority[b.type] || a.createdAtMs - b.createdAtMs,

  shouldRemoveItem: ({ history, timesToShow }: PopupItem) =>
    history.timesShown >= timesToShow
      ? ({ remove: true, reason: 'times_shown_exceeded' } as const)
      : ({ remove: false } as const),

  shouldShowItem(item: PopupItem, lastPopupShownAtMs?: number) {
    const now = Date.now()
    if (now < item.showAfterTimestampMs) return false
    const { minTimeSinceLastPopupMs, minTimeBetweenShowsMs, history } = item
    if (minTimeSinceLastPopupMs && lastPopupShownAtMs && now - lastPopupShownAtMs < minTimeSinceLastPopupMs)
      return false
    return (history.lastShownAtMs ?? 0) + minTimeBetweenShowsMs <= now
  },

  navigateToPopup: ({ route, params }: PopupItem['navigationData']) =>
    router.push({ pathname: route, params } as Href),
}
