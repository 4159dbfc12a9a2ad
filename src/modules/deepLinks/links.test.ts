import { isAppSchemeLink, isBranchLink } from './links'
import { setNotificationNavigatedToUrl, shouldSkipLinkingForNotificationUrl } from './notificationUrl'

test.each([
  ['morvelatv://playlist?slug=a', { isApp: true, isBranch: false }],
  ['morvelatv://web-view?url=https://morvelatv.app.links.example/a', { isApp: true, isBranch: true }],
  ['morvelatv://playlist?slug=a&adj_t=1', { isApp: false, isBranch: false }],
  ['morvelatv://open?link_click_id=1', { isApp: false, isBranch: true }],
  ['https://x.example/?to=morvelatv://playlist', { isApp: false, isBranch: false }],
])('recognizes links of the app and of Branch: %s', (url, { isApp, isBranch }) => {
  expect([isAppSchemeLink(url), isBranchLink(url)]).toEqual([isApp, isBranch])
})

test('skips the link of a tapped notification once, within two seconds', () => {
  jest.useFakeTimers({ now: 0 })
  const links = ['app://a', 'app://b']
  const skipped = () => links.map(shouldSkipLinkingForNotificationUrl)
  expect(skipped()).toEqual([false, false])
  setNotificationNavigatedToUrl('app://b')
  jest.setSystemTime(2000)
  expect(skipped()).toEqual([false, true])
  expect(skipped()).toEqual([false, false])
  setNotificationNavigatedToUrl('app://a')
  jest.setSystemTime(4001)
  expect(skipped()).toEqual([false, false])
  jest.useRealTimers()
})
