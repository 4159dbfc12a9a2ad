import { act, render, screen } from '@testing-library/react'
import { i18n } from './i18n'
import { Trans } from './Trans'
import { useTranslation } from './useTranslation'

afterEach(() => act(() => i18n.changeLanguage('en')))

test('replaces a tag by its element, and does not parse tags in values', () => {
  const { container } = render(
    <p>
      <Trans i18nKey="profile:sign_in_to_v2" values={{ appName: '<2>A&B’s</2>' }} components={{ 2: <b /> }} />
    </p>,
  )
  expect(container.textContent).toBe('Sign in to <2>A&B’s</2>')
  expect(container.querySelector('b')?.textContent).toBe('<2>A&B’s</2>')
})

test('moves spaces at the ends of a tag out of it, and removes them at the end of the text', () => {
  i18n.changeLanguage('de')
  const { container } = render(
    <Trans i18nKey="profile:sign_in_to_v2" values={{ appName: 'MorvelaTV' }} components={{ 2: <b /> }} />,
  )
  expect(container.innerHTML).toBe('Melde dich bei <b>MorvelaTV an</b>')
})

test.each([
  ['de', /<\/b> zu\./],
  ['pl', /<\/b>\. M/],
] as const)('removes double spaces and spaces before a full stop: %s', (language, expected) => {
  i18n.changeLanguage(language)
  const { container } = render(
    <Trans i18nKey="authentication:terms_and_privacy" components={{ 0: <i />, 1: <b /> }} />,
  )
  expect(container.innerHTML).toMatch(expected)
})

test('shows the plain text of a tag without an element', () => {
  const { container } = render(<Trans i18nKey="profile:reset_password" components={[]} />)
  expect(container.textContent).toBe('Reset password')
})

const Home = () => <p>{useTranslation().t('home')}</p>

test('renders again when the language changes', () => {
  render(<Home />)
  expect(screen.getByText('Home')).toBeTruthy()
  act(() => i18n.changeLanguage('de'))
  expect(screen.getByText('Startseite')).toBeTruthy()
})
