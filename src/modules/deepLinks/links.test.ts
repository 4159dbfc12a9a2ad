import { extractPathAndParams, getRouteFromSchemeUrl, isAppSchemeLink, isBranchLink, toRoute } from './links'
import { setNotificationNavigatedToUrl, shouldSkipLinkingForNotificationUrl } from './notificationUrl'

test.each([
  ['morvelatv://more/wallet', 'more/wallet', {}],
  ['morvelatv://', '', {}],
  ['morvelatv://playlist?slug=a%20b&n=1&n=2', 'playlist', { slug: 'a b', n: '2' }],
  ['morvelatv://x?a=1?b=2', 'x', { a: '1' }],
  ['morvelatv://x?a=%E0%A4%A', 'x', expect.any(Object)],
])('%s', (url, pathname, params) => {
  expect(extractPathAndParams(url, 'morvelatv://')).toEqual({ pathname, params })
})

test.each([
  ['more/wallet', '/more/wallet'],
  ['/summary?seriesId=5', '/summary?seriesId=5'],
  ['//elsewhere.example', '/elsewhere.example'],
  ['', '/'],
])('a link may name its screen %j', (path, route) => {
  expect(toRoute(path)).toBe(route)
})

test('links in the scheme of the app are its own, unless another service has marked them', () => {
  expect(isAppSchemeLink('morvelatv://playlist?slug=a')).toBe(true)
  expect(isAppSchemeLink('morvelatv://playlist?slug=a&adj_t=1')).toBe(false)
  for (const link of ['morvelatv://open?link_click_id=1', 'morvelatv://playlist?slug=a&link_click_id=1']) {
    expect([isAppSchemeLink(link), isBranchLink(link)]).toEqual([false, true])
  }
  expect(isAppSchemeLink('morvelatv://web-view?url=https://morvelatv.app.links.example/a')).toBe(true)
  expect(isAppSchemeLink('https://x.example/?to=morvelatv://playlist')).toBe(false)
  expect(getRouteFromSchemeUrl('morvelatv://more/wallet?a=1', 'morvelatv')).toBe('/more/wallet?a=1')
})

test('a link that a notification has led to is skipped once, for two seconds', () => {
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
