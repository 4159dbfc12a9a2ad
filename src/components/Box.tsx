import type { ReactNode } from 'react'
import { View, type ViewProps, type ViewStyle } from 'react-native'

export type BoxProps = ViewStyle & { children?: ReactNode; onLayout?: ViewProps['onLayout'] }

/** A plain view whose props are its style. */
export function Box({ children, onLayout, ...style }: BoxProps) {
  return (
    <View onLayout={onLayout} style={style}>
      {children}
    </View>
  )
}
