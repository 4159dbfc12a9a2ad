import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

type Edge = 'top' | 'bottom' | 'left' | 'right'

type SafeAreaViewProps = {
  edges?: readonly Edge[]
  extraTopInset?: number
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

const everyEdge: Edge[] = ['top', 'bottom', 'left', 'right']

export function SafeAreaView({ edges = everyEdge, extraTopInset = 0, style, children }: SafeAreaViewProps) {
  const insets = useSafeAreaInsets()
  const padding = {
    ...(edges.includes('top') && { paddingTop: insets.top + extraTopInset }),
    ...(edges.includes('bottom') && { paddingBottom: insets.bottom }),
    ...(edges.includes('left') && { paddingLeft: insets.left }),
    ...(edges.includes('right') && { paddingRight: insets.right }),
  }
  return <View style={[padding, style]}>{children}</View>
}
