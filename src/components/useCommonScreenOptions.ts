import { useTheme } from 'expo-router'
import { useMemo } from 'react'
import { withFallback } from '@/platform/ui/fonts'
import { FONT_FAMILY, SCREEN_PADDING } from '@/state/appConstants'
import { isWeb } from '@/state/platformFacts'
import { colors } from './colors'
import { HeaderBackButton } from './HeaderBackButton'
import { typography } from './typography'
import { useSidePadding } from './window'

/** How the screens of the nested stacks look unless they say otherwise. */
export function useCommonScreenOptions() {
  const theme = useTheme()
  const sidePadding = useSidePadding()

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
        ...(isWeb && { headerLeft: HeaderBackButton }),
        contentStyle: {
          paddingVertical: SCREEN_PADDING,
          paddingHorizontal: sidePadding,
          backgroundColor: theme.colors.background,
          borderTopWidth: 1,
          borderTopColor: colors.dark.grey.normal,
        },
      }) as const,
    [theme, sidePadding],
  )
  return { options }
}
