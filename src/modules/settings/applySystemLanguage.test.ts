import { Platform } from 'react-native'
import { getPreferredLocale } from '@/platform/device/locale'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { applySystemLanguage } from './applySystemLanguage'

jest.mock('@/platform/device/locale', () => ({ getPreferredLocale: jest.fn() }))

test('applies a changed language from the iOS settings, until the viewer selects another in the app', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios' as 'web')
  const start = (languageTag: string) => {
    jest.mocked(getPreferredLocale).mockReturnValue({ languageTag } as ReturnType<typeof getPreferredLocale>)
    applySystemLanguage()
    return store.getState().persistedLocalData.language
  }
  store.dispatch(setLanguage('fr'))
  expect(start('en-US')).toBe('fr')
  expect(start('en-GB')).toBe('fr')
  // Simulates a change of the viewer.
  handleClearUserCachedData()
  expect(start('de-US')).toBe('de')
  store.dispatch(setLanguage('it'))
  expect(start('de-US')).toBe('it')
})
