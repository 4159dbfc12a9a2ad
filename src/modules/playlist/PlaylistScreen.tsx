import { useKeepAwake } from '@/platform/device/keepAwake'
import { useUser } from '@/state/hooks'
import { SeriesScreen } from './SeriesScreen'
import { useAcquisitionSurvey } from './useAcquisitionSurvey'
import { useRouteSeries } from './useRouteSeries'

/** The screen of "/playlist", where every series is watched. */
export function PlaylistScreen() {
  useKeepAwake()
  const { userId } = useUser()
  const route = useRouteSeries()
  useAcquisitionSurvey(route.seriesId)
  // Another viewer has other episodes unlocked, and a place of their own.
  return <SeriesScreen key={`${userId}/${route.seriesId}`} {...route} />
}
