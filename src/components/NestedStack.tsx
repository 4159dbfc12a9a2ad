import { Stack } from 'expo-router'
import type { ReactNode } from 'react'
import type { ViewStyle } from 'react-native'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'
import { shieldedScreen } from './TouchShield'
import { useCommonScreenOptions } from './useCommonScreenOptions'

interface NestedStackProps {
  /** Title of the screens that set none of their own. */
  titleKey?: TextKey
  hidesHeader?: boolean
  /** Replaces the default padding and border. */
  contentStyle?: ViewStyle
  /** `Stack.Screen`s with options of their own. */
  children?: ReactNode
}

/** The stack of one tab or section. */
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
