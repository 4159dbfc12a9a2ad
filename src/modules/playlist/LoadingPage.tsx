import { useEffect, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Box } from '@/components/Box'
import { Late, StreamStatus } from '@/modules/reel'
import { useTranslation } from '@/texts/useTranslation'
import { PlaylistItemHeader } from './player/PlaylistItemHeader'

/** After this time, the error state is shown. Loading continues. */
const LOADING_TIMEOUT_MS = 20_000

interface LoadingPageProps {
  title: string
  isOnboardingFlow: boolean
  hasFailed: boolean
  onRetry: () => void
  onBack: () => void
}

/** Shown instead of the player until the episodes have loaded. */
export function LoadingPage({ title, isOnboardingFlow, onRetry, onBack, ...props }: LoadingPageProps) {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  const [hasTimedOut, setHasTimedOut] = useState(false)
  const hasFailed = props.hasFailed || hasTimedOut
  useEffect(() => {
    if (hasFailed) return
    const timer = setTimeout(() => setHasTimedOut(true), LOADING_TIMEOUT_MS)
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
            setHasTimedOut(false)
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
