import { Platform } from 'react-native'
import { getPreferredLocale } from '@/platform/device/locale'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { takeSystemLanguage } from './takeSystemLanguage'

jest.mock('@/platform/device/locale', () => ({ getPreferredLocale: jest.fn() }))

test("a language that is new in an iPhone's settings wins over the one chosen here, until that is chosen anew", async () => {
  jest.replaceProperty(Platform, 'OS', 'ios' as 'web')
  const start = (languageTag: string) => {
    jest.mocked(getPreferredLocale).mockReturnValue({ languageTag } as ReturnType<typeof getPreferredLocale>)
    takeSystemLanguage()
    return store.getState().persistedLocalData.language
  }
  store.dispatch(setLanguage('fr'))
  expect(start('en-US')).toBe('fr')
  expect(start('en-GB')).toBe('fr')
  // As a new viewer does.
  await handleClearUserCachedData()
  expect(start('de-US')).toBe('de')
  store.dispatch(setLanguage('it'))
  expect(start('de-US')).toBe('it')
})
