import { act, fireEvent, render, screen } from '@testing-library/react'
import { Button, type ButtonProps } from './Button'

function draw(props: ButtonProps) {
  const onPress = jest.fn()
  render(<Button text="Play" secondaryText="now" onPress={onPress} {...props} />)
  return { button: screen.getByRole('button', { name: 'Play now' }), onPress }
}

test.each([
  { name: 'fades while pressed', props: {}, opacity: '0.3' },
  { name: 'does not fade if `isLoading` is passed', props: { isLoading: false }, opacity: '1' },
])('$name', ({ props, opacity }) => {
  jest.useFakeTimers()
  const { button } = draw(props)
  fireEvent.mouseDown(button, { buttons: 1 })
  act(() => void jest.advanceTimersByTime(100))
  expect(button.style.opacity).toBe(opacity)
})

test.each([
  { name: 'calls `onPress`', props: {}, presses: 1, labels: ['Play', 'now'] },
  {
    name: 'calls `onPress` while `isLoading` is false',
    props: { isLoading: false },
    presses: 1,
    labels: ['Play', 'now'],
  },
  { name: 'ignores presses while disabled', props: { disabled: true }, presses: 0, labels: ['Play', 'now'] },
  {
    name: 'shows no label and ignores presses while loading',
    props: { isLoading: true },
    presses: 0,
    labels: [],
  },
])('$name', ({ props, presses, labels }) => {
  const { button, onPress } = draw(props)
  fireEvent.click(button)
  // A loading button must not be disabled: browsers would take the keyboard focus away from it.
  expect(button.hasAttribute('disabled')).toBe(Boolean(props.disabled))
  expect(onPress).toHaveBeenCalledTimes(presses)
  expect(['Play', 'now'].filter((label) => screen.queryByText(label))).toEqual(labels)
})
