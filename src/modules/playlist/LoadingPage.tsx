import { Pressable, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Late, StreamStatus } from '@/modules/reel'
import { useTranslation } from '@/texts/useTranslation'
import { PlaylistItemHeader } from './player/PlaylistItemHeader'

interface LoadingPageProps {
  title: string
  isOnboardingFlow: boolean
  hasFailed: boolean
  onRetry: () => void
  onBack: () => void
}

/** Stands in for the first episode until the service has told the playlist. */
export function LoadingPage({ title, isOnboardingFlow, hasFailed, onRetry, onBack }: LoadingPageProps) {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  return (
    <Box flex={1} backgroundColor="black">
      <StreamStatus status={hasFailed ? 'failing' : 'loading'} />
      {hasFailed && (
        <Pressable
          role="button"
          aria-label={t('errors:try_again')}
          style={StyleSheet.absoluteFill}
          onPress={onRetry}
        />
      )}
      <Late style={{ paddingTop: top + 6 }}>
        <PlaylistItemHeader title={title} isOnboardingFlow={isOnboardingFlow} onBackPress={onBack} />
      </Late>
    </Box>
  )
}
