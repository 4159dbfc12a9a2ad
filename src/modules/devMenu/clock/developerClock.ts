import { setOverriddenTimeDeltaMS } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/** The difference between the time that a tester has set and the device's clock. */
let deltaMS = 0

/** Called at launch with the stored difference. */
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
