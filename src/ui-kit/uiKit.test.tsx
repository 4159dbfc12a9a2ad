import { fireEvent, render, screen } from '@testing-library/react'
import { ButtonV2, type ButtonV2Props } from './ButtonV2'
import { Icon } from './Icon'
import { PasswordInput } from './PasswordInput'
import { SizableText } from './primitives'
import { resolveColor, resolveStyle } from './style'
import { morvelaThemes, qnvThemes } from './themes'

test('defines the same colours in all themes', () => {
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
])('resolves %s to %s', (name, color) => expect(resolveColor(name)).toBe(color))

test('resolves tokens and shorthands in a style', () => {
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
])('sets the line height of the $font font', ({ font, lineHeight }) => {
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
  { name: 'a purple button by default', props: {}, look: {} },
  {
    name: 'a spinner beside icon and label while it loads',
    props: { loading: true },
    look: { presses: 0, isSpinning: true },
  },
  {
    name: 'the colours of a disabled button',
    props: { disabled: true },
    look: { presses: 0, color: 'rgba(104, 65, 189, 0.6)', label: 'rgb(142, 142, 146)' },
  },
  {
    name: 'the same colours while disabled if the type has no others',
    props: { type: '$contrast', disabled: true },
    look: { presses: 0, color: 'rgb(255, 255, 255)', label: 'rgb(27, 27, 28)' },
  },
  {
    name: 'the shape of the type',
    props: { type: '$pinkRebrand', size: '$sm' },
    look: { color: 'rgb(214, 51, 120)', radius: '50px' },
  },
  {
    name: 'a fully rounded button, whatever the type',
    props: { type: '$pinkRebrand', rounded: true },
    look: { color: 'rgb(214, 51, 120)', radius: '99px' },
  },
])('shows $name', ({ props, look }) => expect(drawButton(props)).toEqual({ ...plain, ...look }))

test('hides a password until the eye icon is pressed', () => {
  render(<PasswordInput placeholder="Password" secureTextEntry={false} />)
  const field = screen.getByPlaceholderText('Password')
  expect(field.getAttribute('type')).toBe('password')
  fireEvent.click(screen.getByRole('button', { name: 'Password' }))
  expect(field.getAttribute('type')).not.toBe('password')
})
