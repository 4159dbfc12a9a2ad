import { useKeepAwake } from '@/platform/keepAwake'
import { SeriesScreen } from './SeriesScreen'
import { useAcquisitionSurvey } from './useAcquisitionSurvey'
import { useRouteSeries } from './useRouteSeries'

/** The screen of "/playlist", where every series is watched. */
export function PlaylistScreen() {
  useKeepAwake()
  const route = useRouteSeries()
  useAcquisitionSurvey(route.seriesId)
  return <SeriesScreen key={route.seriesId} {...route} />
}
