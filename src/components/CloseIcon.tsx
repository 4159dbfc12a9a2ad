import type { ColorValue, ViewStyle } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { Icon } from './Icon'
import { PressableOpacity } from './PressableOpacity'

type CloseIconProps = Pick<ViewStyle, 'top' | 'right'> & { color?: ColorValue; onPress: () => void }

/** The close button in the corner of sheets and modals. */
export function CloseIcon({ color, onPress, ...position }: CloseIconProps) {
  const { t } = useTranslation()
  return (
    <PressableOpacity
      onPress={onPress}
      hitSlop={25}
      aria-label={t('dismiss')}
      style={{ position: 'absolute', zIndex: 1, ...position }}
    >
      <Icon name="close" size={26} color={color} />
    </PressableOpacity>
  )
}
