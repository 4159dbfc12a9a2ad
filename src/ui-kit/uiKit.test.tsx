import { fireEvent, render, screen } from '@testing-library/react'
import { ButtonV2, type ButtonV2Props } from './ButtonV2'
import { Icon } from './Icon'
import { PasswordInput } from './PasswordInput'
import { SizableText } from './primitives'
import { resolveColor, resolveStyle } from './style'
import { morvelaThemes, qnvThemes } from './themes'

test('all themes have the same colours', () => {
  for (const theme of [qnvThemes.dark, qnvThemes.light, morvelaThemes.dark, morvelaThemes.light]) {
    expect(Object.keys(theme).sort()).toEqual(Object.keys(qnvThemes.dark).sort())
    for (const color of Object.values(theme))
      expect(color).toMatch(/^(#[\da-f]{6,8}|rgba\(\d+, \d+, \d+, [\d.]+\))$/i)
  }
  expect(morvelaThemes.dark.primary).toBe('#00925E')
  expect(qnvThemes.dark.brandPrimarySilent).toBe('#003321')
  expect(qnvThemes.light.overlaySilent).toBe('rgba(27, 27, 28, 0.04)')
})

test.each([
  ['$neutral400', '#B1B1B6'],
  ['$primary', '#8251EC'],
  ['$color', '#FFFFFF'],
  ['$textBodySubtle', 'rgba(255, 255, 255, 0.74)'],
  ['#D7D7DD', '#D7D7DD'],
])('%s is the colour %s', (name, color) => expect(resolveColor(name)).toBe(color))

test('a style takes tokens and shorthands', () => {
  expect(resolveStyle({ px: '$4', gap: '$0.5', borderRadius: '$md', weight: 'bold', w: '100%' })).toEqual({
    paddingHorizontal: 16,
    gap: 2,
    borderRadius: 8,
    fontWeight: 'bold',
    width: '100%',
  })
})

test.each([
  { font: 'body' as const, lineHeight: 22.4 },
  { font: 'heading' as const, lineHeight: 18.2 },
])('text in the $font font has its line height', ({ font, lineHeight }) => {
  render(<SizableText font={font}>{font}</SizableText>)
  const { style } = screen.getByText(font)
  expect(style.fontSize).toBe('14px')
  expect(Number.parseFloat(style.lineHeight)).toBeCloseTo(lineHeight)
})

const label = 'Next'

function drawButton(props: ButtonV2Props) {
  const onPress = jest.fn()
  const { container } = render(
    <ButtonV2 icon={<Icon name="Google" size={40} />} onPress={onPress} {...props}>
      {label}
    </ButtonV2>,
  )
  const button = screen.getByRole('button')
  fireEvent.click(button)
  return {
    presses: onPress.mock.calls.length,
    color: button.style.backgroundColor,
    radius: button.style.borderTopLeftRadius,
    label: screen.getByText(label).style.color,
    iconSize: container.querySelector('svg:last-of-type[viewBox="0 0 20 20"]')?.getAttribute('width'),
    isSpinning: screen.queryByRole('progressbar') !== null,
  }
}

const plain = {
  presses: 1,
  color: 'rgb(130, 81, 236)',
  radius: '8px',
  label: 'rgb(255, 255, 255)',
  iconSize: '20',
  isSpinning: false,
}

test.each<{ name: string; props: ButtonV2Props; look: Partial<typeof plain> }>([
  { name: 'is purple', props: {}, look: {} },
  {
    name: 'spins beside its icon and label',
    props: { loading: true },
    look: { presses: 0, isSpinning: true },
  },
  {
    name: 'is dim while disabled',
    props: { disabled: true },
    look: { presses: 0, color: 'rgba(104, 65, 189, 0.6)', label: 'rgb(142, 142, 146)' },
  },
  {
    name: 'looks the same while disabled when its type has no other look',
    props: { type: '$contrast', disabled: true },
    look: { presses: 0, color: 'rgb(255, 255, 255)', label: 'rgb(27, 27, 28)' },
  },
  {
    name: 'has the shape of its type',
    props: { type: '$pinkRebrand', size: '$sm' },
    look: { color: 'rgb(214, 51, 120)', radius: '50px' },
  },
  {
    name: 'is round when asked to, whatever its type',
    props: { type: '$pinkRebrand', rounded: true },
    look: { color: 'rgb(214, 51, 120)', radius: '99px' },
  },
])('a button $name', ({ props, look }) => expect(drawButton(props)).toEqual({ ...plain, ...look }))

test('a password is hidden until the eye is pressed', () => {
  render(<PasswordInput placeholder="Password" secureTextEntry={false} />)
  const field = screen.getByPlaceholderText('Password')
  expect(field.getAttribute('type')).toBe('password')
  fireEvent.click(screen.getByRole('button', { name: 'Password' }))
  expect(field.getAttribute('type')).not.toBe('password')
})
