import { Stack } from 'expo-router'
import type { ReactNode } from 'react'
import { useTranslation } from '@/texts/useTranslation'
import { shieldedScreen } from './TouchShield'
import { useCommonScreenOptions } from './useCommonScreenOptions'

interface NestedStackProps {
  /** Text key of the title of all screens that have none of their own. */
  titleKey?: string
  hidesHeader?: boolean
  /** `Stack.Screen`s with options of their own. */
  children?: ReactNode
}

/** The stack of one tab or section. */
export function NestedStack({ titleKey, hidesHeader = false, children }: NestedStackProps) {
  const { t } = useTranslation()
  const { options } = useCommonScreenOptions()
  return (
    <Stack
      screenOptions={{ ...options, title: titleKey && t(titleKey), headerShown: !hidesHeader }}
      screenLayout={shieldedScreen}
    >
      {children}
    </Stack>
  )
}
