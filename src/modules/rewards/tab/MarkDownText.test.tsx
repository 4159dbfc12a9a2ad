import { fireEvent, render, screen } from '@testing-library/react'
import { openOutside } from '@/components/openOutside'
import { MarkDownText } from './MarkDownText'

jest.mock('@/components/openOutside', () => ({ openOutside: jest.fn() }))

it('shows bold parts and opens links to the web alone', () => {
  const text = 'Get **50 [coins](https://a.example/b)** or [run](javascript:alert(1)) and [go](app://x) *now*'
  const { container } = render(<MarkDownText>{text}</MarkDownText>)
  expect(container.textContent).toBe('Get 50 coins or [run](javascript:alert(1)) and go *now*')
  expect(getComputedStyle(screen.getByText('50')).fontWeight).toBe('700')
  fireEvent.click(screen.getByRole('link'))
  expect(openOutside).toHaveBeenCalledWith('https://a.example/b')
})
