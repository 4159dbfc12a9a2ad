/** Replaces `react-native-nitro-modules` and the only package that uses it, the key-value store `react-native-mmkv`. */
module.exports = (phone) => {
  const { stores } = phone.memory
  function createMMKV({ id }) {
    // An iPhone can't read the store's file before it is unlocked, so the store would be empty.
    if (phone.isLocked) phone.fail(`The store "${id}" is opened on a locked phone`)
    if (!stores.has(id)) stores.set(id, new Map())
    const items = stores.get(id)
    const read = (type) => (key) => (typeof items.get(key) === type ? items.get(key) : undefined)
    return {
      set: (key, value) => void items.set(key, value),
      getString: read('string'),
      getNumber: read('number'),
      getBoolean: read('boolean'),
      contains: (key) => items.has(key),
      getAllKeys: () => [...items.keys()],
      remove: (key) => items.delete(key),
      clearAll: () => items.clear(),
      checkContentChanged() {},
    }
  }
  const objects = {
    MMKVFactory: { createMMKV, initializeMMKV() {} },
    MMKVPlatformContext: { getBaseDirectory: () => '/', getAppGroupDirectory() {} },
  }
  globalThis.NitroModulesProxy = {
    createHybridObject: (name) => objects[name],
    hasHybridObject: (name) => name in objects,
  }
}
