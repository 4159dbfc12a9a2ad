import { URL as PhoneURL } from 'whatwg-url-minimum'
import { isWebAddress } from '@/platform/links/webAddress'
import { nameOfPage } from './nameOfPage'
import { shouldClose } from './shouldClose'

test.each([
  ['https://puzzle.example/today?level=2', true],
  ['HTTP://puzzle.example', true],
  ['', false],
  [undefined, false],
  [['https://one.example', 'https://two.example'], false],
  ['javascript:alert(document.cookie)', false],
  [' javascript:alert(1)//https://puzzle.example', false],
  ['data:text/html,<script>alert(1)</script>', false],
  ['file:///etc/passwd', false],
  ['morvelatv://more', false],
  ['//puzzle.example', false],
  ['https://', false],
])('accepts %j as a web address: %s', (address, isAllowed) => {
  expect(isWebAddress(address)).toBe(isAllowed)
})

test.each([
  ['{"action":"close"}', 'close', true],
  ['{"action":"close"}', 'solved,close', true],
  ['{"action":"close"}', 'closeAll', true],
  ['{"action":"closeAll"}', 'close', false],
  ['{"action":"close"}', ['solved', 'close'], true],
  ['{"action":"close"}', ['closeAll'], false],
  ['{"action":"close"}', undefined, false],
  ['{"action":""}', 'close', false],
  ['{"action":7}', '7', false],
  ['{}', 'undefined', false],
  ['null', 'close', false],
  ['close', 'close', false],
])('for message %s and close action %j, closes the page: %s', (message, names, isClosing) => {
  expect(shouldClose(message, names)).toBe(isClosing)
})

test.each([
  [`${window.location.origin}/puzzle`, true, 'Sign in'],
  ['https://evil.example/', false, 'evil.example'],
  ['https://puzzle.morvelatv.example.evil.example/', false, '…velatv.example.evil.example'],
  ['https://puzzle.morvelatv.example@evil.example/', false, 'evil.example'],
  ['http://localhost:8080/', false, 'localhost:8080'],
  // This host contains a Cyrillic "е", which looks like a Latin "e".
  ['https://morvelatv.еxample/', false, 'morvelatv.xn--xample-2of'],
])('shows the title of %s instead of its host: %s', (address, isOwn, title) => {
  expect(nameOfPage(address, 'Sign in')).toEqual({ isOwn, title })
  jest.spyOn(globalThis, 'URL').mockImplementation((text) => new PhoneURL(String(text)) as URL)
  expect(nameOfPage(address, 'Sign in')).toEqual({ isOwn, title })
})
