export type IconFamily = 'Ionicons' | 'Feather' | 'FontAwesome5' | 'SimpleLineIcons'

// `config/withAndroidFonts` embeds all fonts in the app. `expo-font` would first copy each into the cache, which
// fails on a full phone.

export const useTextFonts = (): [boolean, Error | null] => [true, null]

export const useIconFont = (_family: IconFamily) => true

export const loadIconFonts = async () => {}

/** Phones use another font for missing letters automatically. */
export const withFallback = (family?: string) => family
