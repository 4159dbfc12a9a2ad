import { act, fireEvent, render, screen } from '@testing-library/react'
import { alert, prompt } from '@/platform/ui/dialogs'
import { DialogHost } from './DialogHost'

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))
function pressEscape() {
  // A browser tells when the dialog has faded in, jsdom doesn't.
  for (let node: Element | null = screen.getByRole('heading'); node; node = node.parentElement) {
    fireEvent.animationEnd(node)
  }
  fireEvent.keyUp(document, { key: 'Escape' })
}

beforeEach(() => void render(<DialogHost />))

test('runs the pressed button alone, and once', () => {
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

test('shows dialogs one after the other', () => {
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
  { name: 'the button made for it', buttons: ['Keep', 'Cancel'], cancels: 'Cancel', answered: ['Cancel'] },
  { name: 'the only button', buttons: ['OK'], cancels: undefined, answered: ['OK'] },
  { name: 'none of two equal ones', buttons: ['Yes', 'No'], cancels: undefined, answered: [] },
])('Escape stands for $name', ({ buttons, cancels, answered }) => {
  const answers: string[] = []
  act(() =>
    alert(
      'Really?',
      '',
      buttons.map((text) => ({
        text,
        style: text === cancels ? ('cancel' as const) : undefined,
        onPress: () => void answers.push(text),
      })),
    ),
  )
  pressEscape()
  expect(answers).toEqual(answered)
  if (answered.length === 0) press('No')
})

test.each([true, false])(
  'a press beside it closes what is cancelable (%s), and answers nothing',
  (isCancelable) => {
    const onPress = jest.fn()
    act(() => alert('Balance', '', [{ text: 'OK', onPress }], { isCancelable }))
    const backdrop = document.querySelector('[aria-hidden][tabindex="-1"]')
    if (backdrop) {
      // A click alone is the end of the long press that has opened it.
      fireEvent.click(backdrop)
      fireEvent.mouseDown(backdrop)
      fireEvent.mouseUp(backdrop)
      fireEvent.click(backdrop)
    }
    // What has closed answers nothing as it fades out.
    press('OK')
    expect(onPress).toHaveBeenCalledTimes(isCancelable ? 0 : 1)
  },
)

test('the long press that has opened it never closes it, whatever was closed before', () => {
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

test('hands the typed text over, and starts the next prompt empty', () => {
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
