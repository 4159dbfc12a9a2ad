import type { ImageProps, ImageStyle } from 'expo-image'
import type { ViewStyle } from 'react-native'
import { Picture } from '@/components/Picture'
import { PressableOpacity } from '@/components/PressableOpacity'
import { coverPlaceholder } from './coverPlaceholder'

interface CoverImageProps {
  /** Address of the picture. */
  source: string
  width: number
  height: number
  /** Browsers load covers near the visible area only, unless this is "eager". */
  loading?: ImageProps['loading']
  /** What a screen reader says of a cover that can be pressed. */
  label?: string
  onPress?: () => void
  /** It shows, or never will. */
  onLoadEnd?: () => void
  containerStyle?: ViewStyle
  imageStyle?: ImageStyle
}

export function CoverImage({
  source,
  width,
  height,
  loading,
  label,
  onPress,
  onLoadEnd,
  containerStyle,
  imageStyle,
}: CoverImageProps) {
  return (
    <PressableOpacity
      onPress={onPress}
      disabled={!onPress}
      aria-label={label}
      hitSlop={0}
      activeOpacity={0.7}
      style={[{ width, height }, containerStyle]}
    >
      <Picture
        // Without an address the placeholder stays.
        source={source || undefined}
        loading={loading}
        placeholder={coverPlaceholder}
        placeholderContentFit="cover"
        contentFit="cover"
        transition={100}
        draggable={false}
        onLoadEnd={onLoadEnd}
        style={[{ width, height, borderRadius: 8 }, imageStyle]}
      />
    </PressableOpacity>
  )
}
