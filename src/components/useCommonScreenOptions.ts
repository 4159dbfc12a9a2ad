import { useTheme } from 'expo-router'
import { useMemo } from 'react'
import { withFallback } from '@/platform/fonts'
import { FONT_FAMILY, SCREEN_PADDING } from '@/state/appConstants'
import { colors } from './colors'
import { typography } from './typography'

/** How the screens of the nested stacks look unless they say otherwise. */
export function useCommonScreenOptions() {
  const theme = useTheme()

  const options = useMemo(
    () =>
      ({
        headerStyle: { backgroundColor: theme.colors.background },
        headerTintColor: theme.colors.text,
        headerTitleStyle: {
          fontFamily: withFallback(FONT_FAMILY.SemiBold),
          // For alphabets that the face lacks.
          fontWeight: typography.md.semibold.fontWeight,
        },
        headerBackButtonDisplayMode: 'minimal',
        contentStyle: {
          padding: SCREEN_PADDING,
          backgroundColor: theme.colors.background,
          borderTopWidth: 1,
          borderTopColor: colors.dark.grey.normal,
        },
      }) as const,
    [theme],
  )
  return { options }
}
