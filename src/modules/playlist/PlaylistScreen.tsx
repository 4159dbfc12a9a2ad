import { useKeepAwake } from '@/platform/device/keepAwake'
import { useUser } from '@/state/hooks'
import { PlaylistLoader } from './PlaylistLoader'
import { useAcquisitionSurvey } from './useAcquisitionSurvey'
import { useLinkedEpisode } from './useLinkedEpisode'
import { useRouteSeries } from './useRouteSeries'

/** The screen at "/playlist", which contains the player. */
export function PlaylistScreen() {
  useKeepAwake()
  const { userId } = useUser()
  const series = useRouteSeries()
  const link = useLinkedEpisode()
  useAcquisitionSurvey(series.seriesId)
  // The key resets the player if another viewer signs in, because their progress and unlocked episodes differ.
  return <PlaylistLoader key={`${userId}/${series.seriesId}`} {...series} {...link} />
}
