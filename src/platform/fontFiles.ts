import Feather from '@expo/vector-icons/Feather'
import FontAwesome5 from '@expo/vector-icons/FontAwesome5'
import Ionicons from '@expo/vector-icons/Ionicons'

/** Family names and files of the text's faces. */
export const textFaces = {
  PlusJakartaSans_Light: require('@expo-google-fonts/plus-jakarta-sans/300Light/PlusJakartaSans_300Light.ttf'),
  PlusJakartaSans_Regular: require('@expo-google-fonts/plus-jakarta-sans/400Regular/PlusJakartaSans_400Regular.ttf'),
  PlusJakartaSans_SemiBold: require('@expo-google-fonts/plus-jakarta-sans/600SemiBold/PlusJakartaSans_600SemiBold.ttf'),
  PlusJakartaSans_Bold: require('@expo-google-fonts/plus-jakarta-sans/700Bold/PlusJakartaSans_700Bold.ttf'),
  PlusJakartaSans_ExtraBold: require('@expo-google-fonts/plus-jakarta-sans/800ExtraBold/PlusJakartaSans_800ExtraBold.ttf'),
  RecoletaAlt_Regular: require('@expo-google-fonts/fraunces/400Regular/Fraunces_400Regular.ttf'),
  RecoletaAlt_SemiBold: require('@expo-google-fonts/fraunces/600SemiBold/Fraunces_600SemiBold.ttf'),
  RecoletaAlt_Bold: require('@expo-google-fonts/fraunces/700Bold/Fraunces_700Bold.ttf'),
}

export const iconFaces = { ...Ionicons.font, ...Feather.font, ...FontAwesome5.font }
