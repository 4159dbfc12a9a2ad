import { useTheme } from 'expo-router'
import { useMemo } from 'react'
import { colors } from '@/components/colors'
import { SCREEN_PADDING } from '@/state/appConstants'

/** How the screens of the nested stacks look unless they say otherwise. */
export function useCommonScreenOptions() {
  const theme = useTheme()

  const options = useMemo(
    () =>
      ({
        headerStyle: { backgroundColor: theme.colors.background },
        headerTintColor: theme.colors.text,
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
