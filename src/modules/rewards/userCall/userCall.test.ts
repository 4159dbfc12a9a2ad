import { renderHook } from '@testing-library/react'
import { createElement, type PropsWithChildren } from 'react'
import { Provider } from 'react-redux'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { createBookingLink } from './bookingLink'
import { useUpdatesUserCallsConfig } from './useUpdatesUserCallsConfig'

jest.mock('@/flags/useSafeVariant', () => ({
  useSafeVariant: () => ({ isEnabled: true, payload: mockPayload }),
}))
let mockPayload: object

const page = 'https://calls.example/talk'
it.each([
  [page, 'a&b', 'a@b.c', `${page}?email=a%40b.c&utm_campaign=tab&utm_source=a%26b`],
  [
    `${page}?utm_source=old&a-b=1&a=x%20y`,
    '',
    null,
    `${page}?a=x%20y&a-b=1&email=&utm_campaign=tab&utm_source=no_userid`,
  ],
])('adds sorted parameters to the booking link %s for the viewer "%s"', (address, userId, email, link) => {
  expect(createBookingLink(address, { userId, email, campaign: 'tab' })).toBe(link)
})

it('uses the texts of the chosen language, even empty ones, and falls back to English', () => {
  store.dispatch(setLanguage('es-419'))
  mockPayload = {
    headline: { en: 'Talk', es: 'Hablar', 'es-419': 'Platicar' },
    popup_headline: { en: 'Tell us', 'es-419': '' },
    popup_description: { en: 'Fifteen minutes' },
  }
  const wrapper = ({ children }: PropsWithChildren) => createElement(Provider, { store, children })
  const { result, rerender } = renderHook(useUpdatesUserCallsConfig, { wrapper })
  expect(result.current).toMatchObject({
    canItBeApplied: true,
    config: { headline: 'Platicar', popupHeadline: '', popupDescription: 'Fifteen minutes' },
  })
  mockPayload = { ...mockPayload, popup_description: undefined }
  rerender()
  expect(result.current.canItBeApplied).toBe(false)
})
