import { Dimensions } from 'react-native'
import { getStorefront } from '@/platform/device/appStore'
import { getDeviceUIOrientation, getStoreCountryCode } from './platformFacts'

jest.mock('@/platform/device/appStore', () => ({ getStorefront: jest.fn() }))

test.each([
  ['USA', 'US'],
  ['DEU', 'DE'],
  ['TUR', 'TR'],
  ['DE', 'DE'],
  ['', undefined],
  [undefined, undefined],
])('converts the storefront %p to the country code %p', async (countryCode, expected) => {
  jest.mocked(getStorefront).mockResolvedValue(countryCode)
  expect(await getStoreCountryCode()).toBe(expected)
})

test.each([
  [800, 400, 'landscape'],
  [400, 800, 'portrait'],
  [500, 500, 'portrait'],
])('returns for a window of %i by %i the orientation %s', (width, height, expected) => {
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height, scale: 1, fontScale: 1 })
  expect(getDeviceUIOrientation()).toBe(expected)
})
