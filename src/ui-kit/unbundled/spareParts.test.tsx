import { act, fireEvent, render, screen } from '@testing-library/react'
import { Checkbox } from './Checkbox'
import { isCustomIcon } from './customIcons'
import { RadioOption } from './RadioOption'
import { ViewportAwareView } from './ViewportAwareView'

test('recognises the exact names of custom icons', () => {
  expect(['Close', 'close', 'toString', 1].map(isCustomIcon)).toEqual([true, false, false, false])
})

test('reports changes of a checkbox and a radio option', () => {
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

test('reports when a view becomes fully visible, and when it no longer is', () => {
  jest.useFakeTimers()
  const events: string[] = []
  jest.spyOn(document.documentElement, 'clientWidth', 'get').mockReturnValue(400)
  jest.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(800)
  fireEvent(window, new Event('resize'))
  const bounds = jest.spyOn(Element.prototype, 'getBoundingClientRect')
  const moveTo = (top: number) => {
    bounds.mockReturnValue({ left: 0, top, width: 100, height: 100 } as DOMRect)
    act(() => jest.advanceTimersByTime(1000))
  }
  render(
    <ViewportAwareView
      onEnterViewport={() => events.push('in')}
      onLeaveViewport={() => events.push('out')}
    />,
  )
  moveTo(750)
  expect(events).toEqual([])
  moveTo(100)
  moveTo(-50)

  expect(events).toEqual(['in', 'out'])
})
