import { getPreferredLocale } from '@/platform/device/locale'
import { getDefaultLanguage } from './defaultLanguage'

jest.mock('@/platform/device/locale', () => ({ getPreferredLocale: jest.fn() }))

test.each([
  ['es-MX', 'es-419'],
  ['es_MX', 'es-419'],
  ['es-419', 'es-419'],
  ['es-ES', 'es'],
  ['es-PY', 'es'],
  ['pt-PT', 'pt-BR'],
  ['pt-BR', 'pt-BR'],
  ['fr-CA', 'fr'],
  ['de-AT', 'de'],
  ['zh-Hans-CN', 'en'],
  ['sv-SE', 'en'],
  ['EN-US', 'en'],
  ['DE', 'en'],
  ['', 'en'],
])('chooses for the device language "%s": %s', (languageTag, expected) => {
  jest.mocked(getPreferredLocale).mockReturnValue({ languageTag } as ReturnType<typeof getPreferredLocale>)
  expect(getDefaultLanguage()).toBe(expected)
})

test('chooses English for a device without a locale', () => {
  jest.mocked(getPreferredLocale).mockReturnValue(undefined as never)
  expect(getDefaultLanguage()).toBe('en')
})
