import type { CSSProperties } from 'react'
import type { PressableProps } from 'react-native'

const MIN_SIZE = 44

/**
 * An invisible child that enlarges the touch area of a small pressable. Workaround: react-native-web 0.21.4 ignores
 * `hitSlop`.
 */
export function TouchArea({ hitSlop }: Pick<PressableProps, 'hitSlop'>) {
  if (!hitSlop) return null
  const sides = ['top', 'right', 'bottom', 'left'] as const
  const offset = (side: (typeof sides)[number]) =>
    `clamp(${-((typeof hitSlop === 'number' ? hitSlop : hitSlop[side]) ?? 0)}px, 50% - ${MIN_SIZE / 2}px, 0px)`
  const style: CSSProperties = { position: 'absolute' }
  for (const side of sides) style[side] = offset(side)
  return <span style={style} />
}
