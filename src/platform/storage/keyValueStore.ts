import { createMMKV } from 'react-native-mmkv'
import type { KeyValueStore } from './keyValueStore.types'

/** Stores with different ids have separate keys. */
export function createKeyValueStore(id: string): KeyValueStore {
  return createMMKV({ id })
}
