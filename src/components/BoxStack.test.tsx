import { render } from '@testing-library/react'
import type { ReactNode } from 'react'
import { BoxStack } from './BoxStack'
import { Text } from './Text'

const one = <Text>1</Text>
const two = <Text>2</Text>

/** Renders the stack as text, with "-" for each gap. */
function draw(children: ReactNode) {
  const { container } = render(<BoxStack space="sm">{children}</BoxStack>)
  return [...(container.firstElementChild?.children ?? [])].map((child) => child.textContent || '-').join('')
}

test.each([
  { name: 'one child', children: one, drawn: '1' },
  { name: 'no children', children: undefined, drawn: '' },
  { name: 'empty children only', children: [null, false, true, 0, ''], drawn: '' },
  { name: 'a false condition', children: [one, false, two], drawn: '1-2' },
  { name: 'a list beside a child', children: [[one, two], one], drawn: '1-2-1' },
  {
    name: 'a fragment, which counts as one child',
    children: [
      one,
      <>
        {two}
        {one}
      </>,
    ],
    drawn: '1-21',
  },
])('puts gaps between the children: $name', ({ children, drawn }) => {
  jest.spyOn(console, 'error').mockImplementation() // lists without keys
  expect(draw(children)).toBe(drawn)
})
