import { loadAsync, useFonts } from 'expo-font'
import type { IconFamily } from './fonts'

const textFaces = {
  PlusJakartaSans_Light: require('@expo-google-fonts/plus-jakarta-sans/300Light/PlusJakartaSans_300Light.ttf'),
  PlusJakartaSans_Regular: require('@expo-google-fonts/plus-jakarta-sans/400Regular/PlusJakartaSans_400Regular.ttf'),
  PlusJakartaSans_SemiBold: require('@expo-google-fonts/plus-jakarta-sans/600SemiBold/PlusJakartaSans_600SemiBold.ttf'),
  PlusJakartaSans_Bold: require('@expo-google-fonts/plus-jakarta-sans/700Bold/PlusJakartaSans_700Bold.ttf'),
  PlusJakartaSans_ExtraBold: require('@expo-google-fonts/plus-jakarta-sans/800ExtraBold/PlusJakartaSans_800ExtraBold.ttf'),
  RecoletaAlt_Regular: require('@expo-google-fonts/fraunces/400Regular/Fraunces_400Regular.ttf'),
  RecoletaAlt_SemiBold: require('@expo-google-fonts/fraunces/600SemiBold/Fraunces_600SemiBold.ttf'),
  RecoletaAlt_Bold: require('@expo-google-fonts/fraunces/700Bold/Fraunces_700Bold.ttf'),
}

const iconFaces: Record<IconFamily, number> = {
  Ionicons: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf'),
  Feather: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Feather.ttf'),
  FontAwesome5: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/FontAwesome5_Solid.ttf'),
  SimpleLineIcons: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/SimpleLineIcons.ttf'),
}

/** Loads the text's faces; answers whether they are there, and the error that kept one away. */
export const useTextFonts = () => useFonts(textFaces)

/** Loads the face of an icon set and answers whether it is there. */
export const useIconFont = (family: IconFamily) => useFonts({ [family]: iconFaces[family] })[0]

/** Ahead of the first icons; a set that fails is asked for again when one of its icons is drawn. */
export const loadIconFonts = () => loadAsync(iconFaces).catch(() => {})

/** The phone finds letters that a face lacks by itself. */
export const withFallback = (face?: string) => face
