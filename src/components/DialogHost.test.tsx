import { act, fireEvent, render, screen } from '@testing-library/react'
import { alert, prompt } from '@/platform/ui/dialogs'
import { DialogHost } from './DialogHost'

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))
function pressEscape() {
  // The dialog handles keys only after it has faded in, and jsdom has no animations.
  for (let node: Element | null = screen.getByRole('heading'); node; node = node.parentElement) {
    fireEvent.animationEnd(node)
  }
  fireEvent.keyUp(document, { key: 'Escape' })
}

beforeEach(() => void render(<DialogHost />))

test('runs the handler of the pressed button once', () => {
  const yes = jest.fn()
  const no = jest.fn()
  act(() =>
    alert('Sign out?', '', [
      { text: 'Yes', onPress: yes },
      { text: 'No', onPress: no },
    ]),
  )
  press('Yes')
  press('Yes')
  expect(yes).toHaveBeenCalledTimes(1)
  expect(no).not.toHaveBeenCalled()
})

test('shows dialogs one after another', () => {
  act(() => {
    alert('First')
    alert('Second')
  })
  expect(screen.getByRole('heading').textContent).toBe('First')
  press('OK')
  expect(screen.getByRole('heading').textContent).toBe('Second')
  press('OK')
})

test.each([
  { name: 'the cancel button', buttons: ['Keep', 'Cancel'], cancelButton: 'Cancel', pressed: ['Cancel'] },
  { name: 'the only button', buttons: ['OK'], cancelButton: undefined, pressed: ['OK'] },
  { name: 'neither of two equal buttons', buttons: ['Yes', 'No'], cancelButton: undefined, pressed: [] },
])('Escape presses $name', ({ buttons, cancelButton, pressed }) => {
  const pressedButtons: string[] = []
  act(() =>
    alert(
      'Really?',
      '',
      buttons.map((text) => ({
        text,
        style: text === cancelButton ? ('cancel' as const) : undefined,
        onPress: () => void pressedButtons.push(text),
      })),
    ),
  )
  pressEscape()
  expect(pressedButtons).toEqual(pressed)
  if (pressed.length === 0) press('No')
})

test.each([true, false])(
  'a press on the backdrop closes a dialog without an answer if isCancelable is %s',
  (isCancelable) => {
    const onPress = jest.fn()
    act(() => alert('Balance', '', [{ text: 'OK', onPress }], { isCancelable }))
    const backdrop = document.querySelector('[aria-hidden][tabindex="-1"]')
    if (backdrop) {
      // When a long press opens a dialog, lifting the finger causes this click. It must not close the dialog.
      fireEvent.click(backdrop)
      fireEvent.mouseDown(backdrop)
      fireEvent.mouseUp(backdrop)
      fireEvent.click(backdrop)
    }
    // While a closed dialog fades out, its buttons have no effect.
    press('OK')
    expect(onPress).toHaveBeenCalledTimes(isCancelable ? 0 : 1)
  },
)

test('stays open when the long press that opened it ends, even after an earlier dialog', () => {
  for (const title of ['First', 'Second']) {
    act(() => alert(title, '', [{ text: 'OK' }], { isCancelable: true }))
    const backdrop = document.querySelector('[aria-hidden][tabindex="-1"]') as Element
    fireEvent.click(backdrop)
    expect(document.querySelector('[aria-hidden][tabindex="-1"]')).toBe(backdrop)
    fireEvent.mouseDown(backdrop)
    fireEvent.mouseUp(backdrop)
    fireEvent.click(backdrop)
  }
})

test('passes the text to the handler, and opens the next prompt empty', () => {
  const submit = jest.fn()
  const ask = () =>
    act(() => prompt('New id', '', [{ text: 'Submit', onPress: submit }], { placeholder: 'id' }))
  ask()
  fireEvent.change(screen.getByPlaceholderText('id'), { target: { value: 'abc' } })
  press('Submit')
  ask()
  press('Submit')
  expect(submit.mock.calls).toEqual([['abc'], ['']])
})
