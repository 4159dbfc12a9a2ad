import { loadAsync, useFonts } from 'expo-font'
import { Platform } from 'react-native'
import { iconFaces, textFaces } from './fontFiles'

// Each weight is a face of its own, which a browser would otherwise embolden once more.
if (Platform.OS === 'web') document.documentElement.style.fontSynthesis = 'none'

/** Answers whether the text's faces are loaded, and the error that kept one from it. */
export const useTextFonts = () => useFonts(textFaces)

/** Ahead of the first icon; one that fails is asked for again when it is drawn. */
export const loadIconFonts = () => loadAsync(iconFaces).catch(() => {})
