import { DarkTheme } from 'expo-router'
import { colors, spacing } from './colors'

/** What the router's own headers and fields read; the app's components take `colors` and `spacing` directly. */
export const darkTheme = {
  ...DarkTheme,
  colors: { ...DarkTheme.colors, ...colors.dark },
  spacing,
}
