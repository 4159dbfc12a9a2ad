import { Stack } from 'expo-router'
import type { ReactNode } from 'react'
import type { ViewStyle } from 'react-native'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'
import { shieldedScreen } from './TouchShield'
import { useCommonScreenOptions } from './useCommonScreenOptions'

interface NestedStackProps {
  /** Default title of the screens. */
  titleKey?: TextKey
  hidesHeader?: boolean
  /** Replaces the default padding and border. */
  contentStyle?: ViewStyle
  /** A `Stack.Screen` for each screen that needs its own options. */
  children?: ReactNode
}

/** The navigation stack of one tab or section. */
export function NestedStack({ titleKey, hidesHeader = false, contentStyle, children }: NestedStackProps) {
  const { t } = useTranslation()
  const { options } = useCommonScreenOptions()
  const { backgroundColor } = options.contentStyle
  return (
    <Stack
      screenOptions={{
        ...options,
        title: titleKey && t(titleKey),
        headerShown: !hidesHeader,
        contentStyle: contentStyle ? { backgroundColor, ...contentStyle } : options.contentStyle,
      }}
      screenLayout={shieldedScreen}
    >
      {children}
    </Stack>
  )
}
