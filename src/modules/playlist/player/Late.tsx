import { type ReactNode, useEffect, useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { Fade } from './Fade'

const DELAY = 400

/** For marks of waiting: most waits are over before one would be of use. */
export function Late({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const [isDue, setIsDue] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsDue(true), DELAY)
    return () => clearTimeout(timer)
  }, [])
  return (
    <Fade isVisible={isDue} style={style}>
      {children}
    </Fade>
  )
}
