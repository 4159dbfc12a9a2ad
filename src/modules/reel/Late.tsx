import { type ReactNode, useEffect, useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { Fade } from './Fade'

interface LateProps {
  children: ReactNode
  delay?: number
  style?: StyleProp<ViewStyle>
}

/** For marks of waiting: most waits are over before one would be of use. */
export function Late({ children, delay = 400, style }: LateProps) {
  const [isDue, setIsDue] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsDue(true), delay)
    return () => clearTimeout(timer)
  }, [delay])
  return (
    <Fade isVisible={isDue} style={style}>
      {children}
    </Fade>
  )
}
