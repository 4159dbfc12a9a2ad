import { Pressable } from 'react-native'
import { Box } from '../primitives'

interface RadioButtonProps {
  isSelected: boolean
  onPress: () => void
}

export const RadioButton = ({ isSelected, onPress }: RadioButtonProps) => (
  <Pressable role="radio" aria-checked={isSelected} onPress={onPress}>
    <Box
      width={23}
      height={23}
      alignItems="center"
      justifyContent="center"
      borderWidth={1.5}
      borderRadius="$full"
      borderColor={isSelected ? '$primary300' : '$neutral600'}
      pointerEvents="none"
    >
      {isSelected && <Box width={13} height={13} borderRadius="$full" backgroundColor="$primary300" />}
    </Box>
  </Pressable>
)
