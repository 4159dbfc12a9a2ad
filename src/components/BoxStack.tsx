import { Children, Fragment, isValidElement } from 'react'
import { Box, type BoxProps } from './Box'
import { type Spacing, spacing } from './colors'

export type BoxStackProps = BoxProps & { stackDirection?: 'column' | 'row'; space?: Spacing }

/** Places its children one after another with equal gaps; a fragment counts as one child. */
export function BoxStack({ children, stackDirection = 'column', space = 'none', ...style }: BoxStackProps) {
  const isRow = stackDirection === 'row'
  const gap = isRow ? { width: spacing[space] } : { height: spacing[space] }
  const shown = Children.toArray(children).filter((child) => child !== 0 && child !== '')

  return (
    <Box {...(isRow && { flexDirection: 'row', flexWrap: 'wrap' })} {...style}>
      {shown.map((child, index) => (
        <Fragment key={isValidElement(child) ? child.key : index}>
          {index > 0 && <Box {...gap} />}
          {child}
        </Fragment>
      ))}
    </Box>
  )
}
