import { Platform } from 'react-native'
import { selectCurrentLanguage } from '@/state/slices/persistedLocalDataSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { getDefaultLanguage } from '@/texts/defaultLanguage'
import { saveLanguage } from './saveLanguage'

/**
 * Applies the language that the viewer has set for this app in the iOS settings, if it has changed since the last launch.
 * iOS restarts the app for such a change.
 */
export function applySystemLanguage() {
  if (Platform.OS !== 'ios') return
  const previous = localStorage.get('systemLanguage')
  const to = getDefaultLanguage()
  localStorage.save('systemLanguage', to)
  const from = selectCurrentLanguage(store.getState())
  if (previous && previous !== to && from !== to) saveLanguage({ from, to })
}
