import type { ImageProps, ImageStyle } from 'expo-image'
import type { ViewStyle } from 'react-native'
import { Picture } from '@/components/Picture'
import { PressableOpacity } from '@/components/PressableOpacity'
import { coverPlaceholder } from './coverPlaceholder'

interface CoverImageProps {
  /** URL of the image. While it is empty, the placeholder is shown. */
  source: string
  width: number
  height: number
  /** By default, browsers only load covers near the visible area. */
  loading?: ImageProps['loading']
  /** The name that screen readers read out. Only needed if the cover can be pressed. */
  label?: string
  onPress?: () => void
  /** Called when the image has loaded or failed to load. */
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
