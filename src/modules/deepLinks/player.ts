import { SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE } from '@/state/appConstants'
import { store } from '@/state/store'

export const isPlayerShown = () => store.getState().session.currentScreen?.includes('/playlist') ?? false

/** Whether the app was last left while the player was open. A link then takes the player's place. */
export function wasLeftInPlayer() {
  const { screenBeforeBackgroundAppState = '' } = store.getState().persistedLocalData
  return SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE.includes(screenBeforeBackgroundAppState)
}
