import { createMMKV } from 'react-native-mmkv'
import type { KeyValueStore } from './keyValueStore.types'

/** Opens the store with this id. Each store has its own keys. */
export function createKeyValueStore(id: string): KeyValueStore {
  return createMMKV({ id })
}
