import { router } from 'expo-router'
import { type ReactNode, useState } from 'react'
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { TouchArea } from '@/platform/ui/touchArea'
import { isDevMenuUnlocked } from './access'
import { CodePrompt } from './CodePrompt'

const LONG_PRESS_MS = 2000
const HIT_SLOP = 25

type DevMenuGateProps = { children: ReactNode; containerStyle?: StyleProp<ViewStyle> }

/**
 * Opens the developer menu after a long press on the children. Asks for the password if the menu isn't unlocked yet.
 */
export function DevMenuGate({ children, containerStyle }: DevMenuGateProps) {
  const [isPromptVisible, setIsPromptVisible] = useState(false)

  function enter() {
    setIsPromptVisible(false)
    router.push('/dev-menu')
  }

  return (
    <View style={containerStyle}>
      {children}
      {/* Placed over the children instead of around them, so that screen readers still announce a title in them. */}
      <Pressable
        style={StyleSheet.absoluteFill}
        hitSlop={HIT_SLOP}
        delayLongPress={LONG_PRESS_MS}
        onLongPress={() => (isDevMenuUnlocked() ? enter() : setIsPromptVisible(true))}
        role="img"
        aria-label="Logo"
        tabIndex={-1}
        testID="dev-menu-trigger"
      >
        <TouchArea hitSlop={HIT_SLOP} />
      </Pressable>
      {isPromptVisible && <CodePrompt onDismiss={() => setIsPromptVisible(false)} onGranted={enter} />}
    </View>
  )
}
