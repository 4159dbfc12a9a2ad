import { useEffect, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Late, StreamStatus } from '@/modules/reel'
import { useTranslation } from '@/texts/useTranslation'
import { PlaylistItemHeader } from './player/PlaylistItemHeader'

/** In ms, as with a clip that doesn't come: it may come all the same. */
const PATIENCE = 20_000

interface LoadingPageProps {
  title: string
  isOnboardingFlow: boolean
  hasFailed: boolean
  onRetry: () => void
  onBack: () => void
}

/** Stands in for the first episode until the service has told the playlist. */
export function LoadingPage({ title, isOnboardingFlow, onRetry, onBack, ...props }: LoadingPageProps) {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  const [isLate, setIsLate] = useState(false)
  const hasFailed = props.hasFailed || isLate
  useEffect(() => {
    if (hasFailed) return
    const timer = setTimeout(() => setIsLate(true), PATIENCE)
    return () => clearTimeout(timer)
  }, [hasFailed])
  return (
    <Box flex={1} backgroundColor="black">
      <StreamStatus status={hasFailed ? 'failing' : 'loading'} />
      {hasFailed && (
        <Pressable
          role="button"
          aria-label={t('errors:try_again')}
          style={StyleSheet.absoluteFill}
          onPress={() => {
            setIsLate(false)
            onRetry()
          }}
        />
      )}
      <Late style={{ paddingTop: top + 6 }}>
        <PlaylistItemHeader title={title} isOnboardingFlow={isOnboardingFlow} onBackPress={onBack} />
      </Late>
    </Box>
  )
}
