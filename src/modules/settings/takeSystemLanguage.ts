import { Platform } from 'react-native'
import { selectCurrentLanguage } from '@/state/slices/persistedLocalDataSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { getDefaultLanguage } from '@/texts/defaultLanguage'
import { saveLanguage } from './saveLanguage'

/**
 * An iPhone's settings offer a language for this app, too, and end the app when it changes: what is new there since the
 * last start holds.
 */
export function takeSystemLanguage() {
  if (Platform.OS !== 'ios') return
  const last = localStorage.get('systemLanguage')
  const to = getDefaultLanguage()
  localStorage.save('systemLanguage', to)
  const from = selectCurrentLanguage(store.getState())
  if (last && last !== to && from !== to) saveLanguage({ from, to })
}
