import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { usePlayerMode } from '@/modules/series'
import { useTranslation } from '@/texts/useTranslation'

/** Switches between portrait episodes and movie mode. */
export function OrientationActionButton({ seriesId }: { seriesId: number }) {
  const { t } = useTranslation()
  const { playerMode, togglePlayerMode } = usePlayerMode(seriesId)
  const isMovieMode = playerMode === 'movie-mode'
  return (
    <PressableOpacity
      hitSlop={10}
      onPress={togglePlayerMode}
      role="switch"
      aria-checked={isMovieMode}
      aria-label={t('playlist:movie_mode')}
      testID="player-mode"
      style={{ width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' }}
    >
      <Icon family="FontAwesome5" name={isMovieMode ? 'compress' : 'expand'} size={20} />
    </PressableOpacity>
  )
}
