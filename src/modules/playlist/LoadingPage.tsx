import { Pressable, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Late, StreamStatus } from '@/modules/reel'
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
  const { top } = useSafeAreaInsets()
  return (
    <Box flex={1} backgroundColor="black">
      <StreamStatus status={hasFailed ? 'failing' : 'loading'} />
      <Pressable style={StyleSheet.absoluteFill} onPress={onRetry} disabled={!hasFailed} />
      <Late style={{ paddingTop: top + 6 }}>
        <PlaylistItemHeader title={title} isOnboardingFlow={isOnboardingFlow} onBackPress={onBack} />
      </Late>
    </Box>
  )
}
