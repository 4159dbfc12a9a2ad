import { copyFileSync, mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { type ConfigPlugin, withDangerousMod } from 'expo/config-plugins'

const textFonts = '@expo-google-fonts'
const iconFonts = '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts'

/** The font file for each `fontFamily` in the app's styles. */
export const androidFonts = {
  PlusJakartaSans_Light: `${textFonts}/plus-jakarta-sans/300Light/PlusJakartaSans_300Light.ttf`,
  PlusJakartaSans_Regular: `${textFonts}/plus-jakarta-sans/400Regular/PlusJakartaSans_400Regular.ttf`,
  PlusJakartaSans_SemiBold: `${textFonts}/plus-jakarta-sans/600SemiBold/PlusJakartaSans_600SemiBold.ttf`,
  PlusJakartaSans_Bold: `${textFonts}/plus-jakarta-sans/700Bold/PlusJakartaSans_700Bold.ttf`,
  PlusJakartaSans_ExtraBold: `${textFonts}/plus-jakarta-sans/800ExtraBold/PlusJakartaSans_800ExtraBold.ttf`,
  RecoletaAlt_Regular: `${textFonts}/fraunces/400Regular/Fraunces_400Regular.ttf`,
  RecoletaAlt_SemiBold: `${textFonts}/fraunces/600SemiBold/Fraunces_600SemiBold.ttf`,
  RecoletaAlt_Bold: `${textFonts}/fraunces/700Bold/Fraunces_700Bold.ttf`,
  Ionicons: `${iconFonts}/Ionicons.ttf`,
  Feather: `${iconFonts}/Feather.ttf`,
  FontAwesome5: `${iconFonts}/FontAwesome5_Solid.ttf`,
  SimpleLineIcons: `${iconFonts}/SimpleLineIcons.ttf`,
}

/**
 * Embeds the fonts in the Android app, where a font's file name in `assets/fonts` is its family name.
 *
 * The plugin of expo-font can't be used. It keeps the file names of the font packages. It can also declare font
 * families in XML, but Android 7 copies such fonts into the cache, which fails if the phone has no free space.
 */
const withAndroidFonts: ConfigPlugin = (config) =>
  withDangerousMod(config, [
    'android',
    (project) => {
      const folder = join(project.modRequest.platformProjectRoot, 'app/src/main/assets/fonts')
      mkdirSync(folder, { recursive: true })
      for (const [family, file] of Object.entries(androidFonts))
        copyFileSync(require.resolve(file), join(folder, `${family}.ttf`))
      return project
    },
  ])

export default withAndroidFonts
