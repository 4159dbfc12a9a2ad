import { act, fireEvent, render, screen } from '@testing-library/react'
import { Checkbox } from './Checkbox'
import { isCustomIcon } from './customIcons'
import { RadioOption } from './RadioOption'
import { ViewportAwareView } from './ViewportAwareView'

test('only the drawings of the table are custom icons, to the letter', () => {
  expect(['Close', 'close', 'toString', 1].map(isCustomIcon)).toEqual([true, false, false, false])
})

test('a checkbox and an option tell what was chosen', () => {
  const choose = jest.fn()
  render(
    <>
      <Checkbox value onChange={choose} />
      <RadioOption selected={false} text="All" onSelect={() => choose('all')} />
    </>,
  )
  fireEvent.click(screen.getByRole('checkbox', { checked: true }))
  fireEvent.click(screen.getByRole('radio', { name: 'All', checked: false }))

  expect(choose.mock.calls).toEqual([[false], ['all']])
})

test('a view tells when the whole of it comes into sight, and when it leaves', () => {
  jest.useFakeTimers()
  const told: string[] = []
  jest.spyOn(document.documentElement, 'clientWidth', 'get').mockReturnValue(400)
  jest.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(800)
  fireEvent(window, new Event('resize'))
  const place = jest.spyOn(Element.prototype, 'getBoundingClientRect')
  const moveTo = (top: number) => {
    place.mockReturnValue({ left: 0, top, width: 100, height: 100 } as DOMRect)
    act(() => jest.advanceTimersByTime(1000))
  }
  render(
    <ViewportAwareView onEnterViewport={() => told.push('in')} onLeaveViewport={() => told.push('out')} />,
  )
  moveTo(750)
  expect(told).toEqual([])
  moveTo(100)
  moveTo(-50)

  expect(told).toEqual(['in', 'out'])
})
