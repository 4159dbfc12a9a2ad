import { useKeepAwake } from '@/platform/device/keepAwake'
import { useUser } from '@/state/hooks'
import { SeriesScreen } from './SeriesScreen'
import { useAcquisitionSurvey } from './useAcquisitionSurvey'
import { useRouteSeries } from './useRouteSeries'

/** The player's screen, at "/playlist". */
export function PlaylistScreen() {
  useKeepAwake()
  const { userId } = useUser()
  const route = useRouteSeries()
  useAcquisitionSurvey(route.seriesId)
  // Reset for another viewer, who has other unlocked episodes and other progress.
  return <SeriesScreen key={`${userId}/${route.seriesId}`} {...route} />
}
