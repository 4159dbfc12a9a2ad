import type { DeeplinkNavigation, DeeplinkParams } from '@/state/slices/sessionSlice'
import { getDestination } from './destination'

test.each<[link: string | DeeplinkParams, destination: DeeplinkNavigation]>([
  ['morvelatv://more/wallet?from=mail', { screenName: '/more/wallet', params: { from: 'mail' } }],
  ['morvelatv://playlist?slug=a%20b&n=1&n=2', { screenName: '/playlist', params: { slug: 'a b', n: '2' } }],
  ['morvelatv://playlist?slug=a?b=2', { screenName: '/playlist', params: { slug: 'a' } }],
  ['morvelatv://search?text=%E0%A4%A', { screenName: '/search', params: { text: expect.any(String) } }],
  ['morvelatv:////elsewhere.example', { screenName: '/elsewhere.example', params: {} }],
  ['morvelatv://', { screenName: '/(tabs)' }],
  ['morvelatv://(tabs)/', { screenName: '/(tabs)' }],
  [
    { seriesId: 7, shelfSlug: 'new', episodeNumber: 3 },
    { screenName: '/playlist', params: { seriesId: '7', episodeNumber: '3' } },
  ],
  [{ slug: 'moonbound' }, { screenName: '/playlist', params: { slug: 'moonbound' } }],
  [
    { seriesId: '', shelfSlug: 'new' },
    { screenName: '/shelves', params: { slug: 'new' } },
  ],
  [{ path: 'more/wallet' }, { screenName: '/more/wallet' }],
  [{ path: '/summary?seriesId=5' }, { screenName: '/summary?seriesId=5' }],
  [{ path: '/' }, { screenName: '/(tabs)' }],
  [{}, { screenName: '/(tabs)' }],
])('%j leads to %j', (link, destination) => {
  expect(getDestination(link)).toEqual(destination)
})
