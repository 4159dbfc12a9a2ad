export type IconFamily = 'Ionicons' | 'Feather' | 'FontAwesome5' | 'SimpleLineIcons'

// An Android has all faces in the app (`config/withAndroidFonts`). Loaded by the package, each would first be
// copied into the cache, for which a full phone has no room.

export const useTextFonts = (): [boolean, Error | null] => [true, null]

export const useIconFont = (_family: IconFamily) => true

export const loadIconFonts = async () => {}

/** The phone finds letters that a face lacks by itself. */
export const withFallback = (face?: string) => face
