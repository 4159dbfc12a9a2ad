import { mayTrack } from '@/consent/mayTrack'
import { store } from '@/state/store'

/** Whether the app may send the viewer's id and events to the attribution service. */
export const mayMeasure = () => mayTrack('adjust', store.getState())
