import { type ReactNode, useEffect, useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { Fade } from './Fade'

interface LateProps {
  children: ReactNode
  delayMs?: number
  style?: StyleProp<ViewStyle>
}

/** Delays a loading indicator, so that it doesn't flash when loading is quick. */
export function Late({ children, delayMs = 400, style }: LateProps) {
  const [isDue, setIsDue] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsDue(true), delayMs)
    return () => clearTimeout(timer)
  }, [delayMs])
  return (
    <Fade isVisible={isDue} style={style}>
      {children}
    </Fade>
  )
}
