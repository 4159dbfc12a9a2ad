import { setOverriddenTimeDeltaMS } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/** From the device's clock to the one that a tester has set. */
let deltaMS = 0

/** For the start, which takes over what an earlier run has stored. */
export function updateOverriddenTimeDeltaMS(ms: number) {
  deltaMS = ms
}

function setDelta(ms: number) {
  updateOverriddenTimeDeltaMS(ms)
  store.dispatch(setOverriddenTimeDeltaMS(ms))
}

export const overrideTimeTo = (date: Date) => setDelta(date.getTime() - Date.now())
export const clearOverriddenTime = () => setDelta(0)

export const now = () => new Date(Date.now() + deltaMS)
