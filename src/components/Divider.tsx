import type { ColorValue } from 'react-native'
import { Box } from './Box'
import { colors } from './colors'

export const Divider = ({ color = colors.dark.grey.normal }: { color?: ColorValue }) => (
  <Box height={1} marginVertical={2} backgroundColor={color} />
)
