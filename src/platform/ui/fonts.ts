export type IconFamily = 'Ionicons' | 'Feather' | 'FontAwesome5' | 'SimpleLineIcons'

// Nothing has to be loaded, because `config/withAndroidFonts` embeds all fonts in the app. `expo-font` would first copy
// each font into the cache, which fails if the phone has no free space.

export const useTextFonts = (): [boolean, Error | null] => [true, null]

export const useIconFont = (_family: IconFamily) => true

export const loadIconFonts = async () => {}

/** Returns the font unchanged, because phones automatically use another font for letters that it lacks. */
export const withFallback = (family?: string) => family
