import { Box } from './Box'
import { colors } from './colors'
import { Text } from './Text'

/** The place of a screen that isn't built yet. */
export const PlaceholderScreen = ({ name }: { name: string }) => (
  <Box flex={1} alignItems="center" justifyContent="center" backgroundColor={colors.dark.background}>
    <Text color={colors.dark.mutedText}>{name}</Text>
  </Box>
)
