import { ActivityIndicator, type ColorValue } from 'react-native'
import { Box } from './Box'
import { colors } from './colors'

type LoadingSpinnerProps = { size?: 'small' | 'large'; color?: ColorValue }

export function LoadingSpinner({
  size = 'large',
  color = colors.dark.accent.secondary,
}: LoadingSpinnerProps) {
  return <ActivityIndicator size={size} color={color} />
}

export function LoadingSpinnerFullScreen(props: LoadingSpinnerProps) {
  return (
    <Box flex={1} alignItems="center" justifyContent="center">
      <LoadingSpinner {...props} />
    </Box>
  )
}
