import { loadAsync, useFonts } from 'expo-font'
import type { IconFamily } from './fonts'

const textFonts = {
  PlusJakartaSans_Light: require('@expo-google-fonts/plus-jakarta-sans/300Light/PlusJakartaSans_300Light.ttf'),
  PlusJakartaSans_Regular: require('@expo-google-fonts/plus-jakarta-sans/400Regular/PlusJakartaSans_400Regular.ttf'),
  PlusJakartaSans_SemiBold: require('@expo-google-fonts/plus-jakarta-sans/600SemiBold/PlusJakartaSans_600SemiBold.ttf'),
  PlusJakartaSans_Bold: require('@expo-google-fonts/plus-jakarta-sans/700Bold/PlusJakartaSans_700Bold.ttf'),
  PlusJakartaSans_ExtraBold: require('@expo-google-fonts/plus-jakarta-sans/800ExtraBold/PlusJakartaSans_800ExtraBold.ttf'),
  RecoletaAlt_Regular: require('@expo-google-fonts/fraunces/400Regular/Fraunces_400Regular.ttf'),
  RecoletaAlt_SemiBold: require('@expo-google-fonts/fraunces/600SemiBold/Fraunces_600SemiBold.ttf'),
  RecoletaAlt_Bold: require('@expo-google-fonts/fraunces/700Bold/Fraunces_700Bold.ttf'),
}

const iconFonts: Record<IconFamily, number> = {
  Ionicons: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf'),
  Feather: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Feather.ttf'),
  FontAwesome5: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/FontAwesome5_Solid.ttf'),
  SimpleLineIcons: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/SimpleLineIcons.ttf'),
}

/** Loads the text fonts. Returns whether they have loaded, and the error if one has failed. */
export const useTextFonts = () => useFonts(textFonts)

/** Loads an icon font and returns whether it has loaded. */
export const useIconFont = (family: IconFamily) => useFonts({ [family]: iconFonts[family] })[0]

/** Loads the icon fonts in advance. If a font fails to load, `useIconFont` tries again when an icon needs it. */
export const loadIconFonts = () => loadAsync(iconFonts).catch(() => {})

/** Returns the font unchanged, because phones automatically use another font for letters that it lacks. */
export const withFallback = (family?: string) => family
