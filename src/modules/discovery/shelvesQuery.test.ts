import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { getSafeFeatureStatus } from '@/flags/getSafeFeatureStatus'
import { resolveTestPromoCoverVariant, shelvesQuery } from './shelvesQuery'

jest.mock('@/flags/getSafeABTestStatus', () => ({ getSafeABTestStatus: jest.fn() }))
jest.mock('@/flags/getSafeFeatureStatus', () => ({ getSafeFeatureStatus: jest.fn() }))

function assign(payload: object | null, override?: string) {
  jest.mocked(getSafeABTestStatus).mockReturnValue({ payload } as never)
  jest.mocked(getSafeFeatureStatus).mockReturnValue({
    isOverridden: override !== undefined,
    variantName: override ?? 'disabled',
  } as never)
}

it.each([
  { payload: { hidePromoCover: true, threshold: 3 }, variants: [undefined, undefined, 'control', 'control'] },
  { payload: { hidePromoCover: true, threshold: 0 }, variants: [undefined, undefined, undefined, undefined] },
  {
    payload: { hidePromoCover: false, threshold: 3 },
    variants: [undefined, undefined, undefined, undefined],
  },
  { payload: null, variants: [undefined, undefined, undefined, undefined] },
])('requests the cover variants $variants with the payload $payload', ({ payload, variants }) => {
  assign(payload)
  const shownCounts = [0, 2, 3, 4]
  expect(shownCounts.map(resolveTestPromoCoverVariant)).toEqual(variants)
})

it('uses the variant that a tester has chosen', () => {
  assign({ hidePromoCover: true, threshold: 3 }, 'no_promo_cover_v2')
  expect(resolveTestPromoCoverVariant(0)).toBe('no_promo_cover_v2')
})

it('uses the same query key only for the same request', () => {
  assign({ hidePromoCover: true, threshold: 3 })
  const request = { userId: 'u1', language: 'en', genreSelected: undefined, discoveryShownCount: 1 } as const
  const readKey = (changes = {}) => shelvesQuery({ ...request, ...changes }).queryKey
  expect(readKey({ discoveryShownCount: 2 })).toEqual(readKey())
  expect(readKey({ discoveryShownCount: 3 })).not.toEqual(readKey())
  expect(readKey({ userId: 'u2' })).not.toEqual(readKey())
  expect(readKey({ genreSelected: 'romance' })).not.toEqual(readKey())
})
