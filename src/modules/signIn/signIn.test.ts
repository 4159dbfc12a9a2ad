import { i18n } from '@/texts/i18n'
import { mapFirebaseAuthErrorToTranslationMessage, toPlainError } from './authErrors'
import { emailHasValidFormat } from './emailHasValidFormat'
import { changeView, type SignInView, type ViewStack } from './useAuthSectionsViewStack'

const start: ViewStack = { active: 'choice', visited: ['choice'] }
const toLogin: SignInView[] = ['login', 'forget', 'forget_completed', 'login']

test.each<{ name: string; steps: (SignInView | 'back')[]; active: SignInView }>([
  { name: 'stays at the first view on "back"', steps: ['back'], active: 'choice' },
  { name: 'returns to the previous view', steps: ['login', 'forget', 'back'], active: 'login' },
  {
    name: 'keeps the position of a view that is opened again',
    steps: [...toLogin, 'back'],
    active: 'forget',
  },
  {
    name: 'returns to the first view',
    steps: [...toLogin, 'back', 'back', 'back', 'back'],
    active: 'choice',
  },
])('$name', ({ steps, active }) => expect(steps.reduce(changeView, start).active).toBe(active))

test.each([
  ['a@b.co', true],
  ['anna.maria+tv@mail.example.com', true],
  ['"anna maria"@example.com', true],
  ['anna@[192.168.0.1]', true],
  ['', false],
  ['anna', false],
  ['anna@example', false],
  ['anna@example.c', false],
  ['anna@example.c0m', false],
  ['anna maria@example.com', false],
  ['anna..maria@example.com', false],
  ['.anna@example.com', false],
  ['anna@maria@example.com', false],
  [' anna@example.com', false],
])('accepts "%s" as an email address: %s', (text, isAddress) =>
  expect(emailHasValidFormat(text)).toBe(isAddress),
)

const failure = (code: string) => Object.assign(new Error('Firebase: no.'), { name: 'FirebaseError', code })

test.each([
  ['auth/weak-password', 'Passwords must be at least 6 characters long'],
  ['auth/user-not-found', 'There is no MorvelaTV account with that email address.'],
  ['auth/too-many-requests', 'Something went wrong'],
  ['auth/network-request-failed', 'No connection. Check your internet and try again.'],
  ['auth/new-in-this-version', 'Something went wrong'],
])('translates %s to "%s"', (code, text) =>
  expect(mapFirebaseAuthErrorToTranslationMessage(toPlainError(failure(code)))).toBe(text),
)

test('removes tokens from errors, and translates them to the current language', () => {
  const error = Object.assign(failure('auth/wrong-password'), { customData: { idToken: 'secret' } })
  expect(toPlainError(error)).toEqual({
    code: 'auth/wrong-password',
    name: 'FirebaseError',
    message: 'Firebase: no.',
  })
  i18n.changeLanguage('de')
  expect(mapFirebaseAuthErrorToTranslationMessage(toPlainError(error))).toBe('Das Passwort ist ungültig')
  i18n.changeLanguage('en')
})
