import { fireEvent, render, screen } from '@testing-library/react'
import { openOutside } from '@/components/openOutside'
import { MarkDownText } from './MarkDownText'

jest.mock('@/components/openOutside', () => ({ openOutside: jest.fn() }))

it('formats bold and italic text, and opens only web links', () => {
  const text =
    'Get **50 [coins](https://a.example/b)** or [run](javascript:alert(1)) and [go](app://x) *now*, __or__ _later_ in snake_case_names'
  const { container } = render(<MarkDownText>{text}</MarkDownText>)
  expect(container.textContent).toBe(
    'Get 50 coins or [run](javascript:alert(1)) and go now, or later in snake_case_names',
  )
  expect(getComputedStyle(screen.getByText('50')).fontWeight).toBe('700')
  expect(getComputedStyle(screen.getByText('or')).fontWeight).toBe('700')
  for (const text of ['now', 'later'])
    expect(getComputedStyle(screen.getByText(text)).fontStyle).toBe('italic')
  fireEvent.click(screen.getByRole('link'))
  expect(openOutside).toHaveBeenCalledWith('https://a.example/b')
})
