import { useKeepAwake } from '@/platform/device/keepAwake'
import { useUser } from '@/state/hooks'
import { SeriesScreen } from './SeriesScreen'
import { useAcquisitionSurvey } from './useAcquisitionSurvey'
import { useRouteSeries } from './useRouteSeries'

/** The screen at "/playlist", which contains the player. */
export function PlaylistScreen() {
  useKeepAwake()
  const { userId } = useUser()
  const route = useRouteSeries()
  useAcquisitionSurvey(route.seriesId)
  // The key resets the player if another viewer signs in, who has other unlocked episodes and other progress.
  return <SeriesScreen key={`${userId}/${route.seriesId}`} {...route} />
}
