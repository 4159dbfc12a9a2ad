import type { CSSProperties } from 'react'
import type { PressableProps } from 'react-native'

/** What a finger needs. */
const SMALLEST = 44

/** A browser knows no `hitSlop`: an unseen part of the pressable takes the touches beside small ones. */
export function TouchArea({ hitSlop }: Pick<PressableProps, 'hitSlop'>) {
  if (!hitSlop) return null
  const sides = ['top', 'right', 'bottom', 'left'] as const
  const reach = (side: (typeof sides)[number]) =>
    `clamp(${-((typeof hitSlop === 'number' ? hitSlop : hitSlop[side]) ?? 0)}px, 50% - ${SMALLEST / 2}px, 0px)`
  const style: CSSProperties = { position: 'absolute' }
  for (const side of sides) style[side] = reach(side)
  return <span style={style} />
}
