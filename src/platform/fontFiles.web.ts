/**
 * A quarter of the phones' files: the same faces without the letters of languages that the app doesn't speak,
 * packed as woff2. They lie in `public/`, so that the page can ask for them before the script runs.
 */
const file = (name: string) => `/fonts/${name}.woff2`

export const textFaces = {
  PlusJakartaSans_Light: file('PlusJakartaSans-Light'),
  PlusJakartaSans_Regular: file('PlusJakartaSans-Regular'),
  PlusJakartaSans_SemiBold: file('PlusJakartaSans-SemiBold'),
  PlusJakartaSans_Bold: file('PlusJakartaSans-Bold'),
  PlusJakartaSans_ExtraBold: file('PlusJakartaSans-ExtraBold'),
  RecoletaAlt_Regular: file('Fraunces-Regular'),
  RecoletaAlt_SemiBold: file('Fraunces-SemiBold'),
  RecoletaAlt_Bold: file('Fraunces-Bold'),
}

/** Registered under the names that the icon sets ask for, these spare them their own, larger files. */
export const iconFaces = {
  ionicons: file('Ionicons'),
  feather: file('Feather'),
  'FontAwesome5Free-Solid': file('FontAwesome5-Solid'),
}
