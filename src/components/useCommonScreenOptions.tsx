import { useTheme } from 'expo-router'
import { useMemo } from 'react'
import { withFallback } from '@/platform/ui/fonts'
import { FONT_FAMILY, SCREEN_PADDING } from '@/state/appConstants'
import { isWeb } from '@/state/platformFacts'
import { colors } from './colors'
import { HeaderBackButton } from './HeaderBackButton'
import { typography } from './typography'
import { useSidePadding } from './window'

/** Default header and layout of the screens in nested stacks. */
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
          // Only affects letters that this font lacks, such as Cyrillic ones.
          fontWeight: typography.md.semibold.fontWeight,
        },
        headerBackButtonDisplayMode: 'minimal',
        // The header calls `headerLeft` as a plain function. `HeaderBackButton` uses hooks, so return it as an element.
        ...(isWeb && { headerLeft: (props: { canGoBack?: boolean }) => <HeaderBackButton {...props} /> }),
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
