import { ActivityIndicator, type ColorValue } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { Box } from './Box'
import { colors } from './colors'

type LoadingSpinnerProps = { size?: 'small' | 'large'; color?: ColorValue }

export function LoadingSpinner({
  size = 'large',
  color = colors.dark.accent.secondary,
}: LoadingSpinnerProps) {
  const { t } = useTranslation()
  return <ActivityIndicator size={size} color={color} aria-label={t('ui:loading')} />
}

/** Fills the remaining space of its parent, and shows a spinner in the centre. */
export function LoadingSpinnerFullScreen(props: LoadingSpinnerProps) {
  return (
    <Box flex={1} alignItems="center" justifyContent="center">
      <LoadingSpinner {...props} />
    </Box>
  )
}
