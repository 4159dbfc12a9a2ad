import { createMMKV } from 'react-native-mmkv'
import type { KeyValueStore } from './keyValueStore.types'

/** Stores of different ids know nothing of each other's keys. */
export function createKeyValueStore(id: string): KeyValueStore {
  return createMMKV({ id })
}
