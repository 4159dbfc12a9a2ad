import { DarkTheme } from 'expo-router'
import { colors, spacing } from './colors'

/** The theme for Expo Router's own headers. The app's components use `colors` and `spacing` directly. */
export const darkTheme = {
  ...DarkTheme,
  colors: { ...DarkTheme.colors, ...colors.dark },
  spacing,
}
