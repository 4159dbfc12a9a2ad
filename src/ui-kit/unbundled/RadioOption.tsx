import { PressableOpacity } from '../PressableOpacity'
import { Box, SizableText } from '../primitives'
import { resolveStyle } from '../style'
import { CustomIcon } from './customIcons'

interface RadioOptionProps {
  selected: boolean
  text: string
  onSelect: () => void
  description?: string
  isDarkMode?: boolean
  color?: string
}

/** One row of a single-choice list. */
export const RadioOption = ({
  selected,
  text,
  onSelect,
  description,
  isDarkMode,
  color = '$primary',
}: RadioOptionProps) => (
  <PressableOpacity
    role="radio"
    aria-checked={selected}
    activeOpacity={1}
    onPress={onSelect}
    style={resolveStyle({
      flexDirection: 'row',
      alignItems: 'center',
      paddingVertical: '$4',
      borderTopWidth: 1,
      borderTopColor: isDarkMode ? '$neutral700' : '$neutral300',
    })}
  >
    <Box width={22} height={22} marginRight="$6" alignItems="center" justifyContent="center">
      {selected ? (
        <CustomIcon name="RadioSelected" size={24} color={color} />
      ) : (
        <CustomIcon name="RadioEmpty" size={20} color="$neutral400" />
      )}
    </Box>
    <Box flex={1}>
      <SizableText color={isDarkMode ? '$neutral100' : '$neutral900'}>{text}</SizableText>
      {description && (
        <SizableText color="$textBodySubtle" width="90%">
          {description}
        </SizableText>
      )}
    </Box>
  </PressableOpacity>
)
