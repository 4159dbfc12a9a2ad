import { Image, type ImageProps } from 'expo-image'

/** Decoration, unless it has a label. */
export const Picture = (props: ImageProps) => <Image accessibilityLabel="" {...props} />
