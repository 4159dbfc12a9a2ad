import { SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE } from '@/state/appConstants'
import { store } from '@/state/store'

export const isPlayerShown = () => store.getState().session.currentScreen?.includes('/playlist') ?? false

/** Whether the player was open when the viewer last left the app. If so, a link replaces the player. */
export function wasLeftInPlayer() {
  const { screenBeforeBackgroundAppState = '' } = store.getState().persistedLocalData
  return SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE.includes(screenBeforeBackgroundAppState)
}
