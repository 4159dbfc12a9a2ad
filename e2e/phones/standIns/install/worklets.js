// Replaces `react-native-worklets` and `react-native-reanimated`. Worklets run in a second JavaScript realm, `ui`,
// with copies of the app's values. The `make` function of a reference creates such a copy.
const reference = (make) => ({ __serializableRef: true, make })
const constant = (value) => reference(() => value)
const read = (value, isOnUi) => (value?.__serializableRef ? value.make(isOnUi) : value)
function once(make) {
  let made
  return reference(() => (made ??= make()))
}

function createSerializers(ui, originals) {
  function readAll(values, isOnUi) {
    const copy = isOnUi ? ui.makeObject() : {}
    for (const [name, value] of Object.entries(values)) copy[name] = read(value, isOnUi)
    return copy
  }
  const unpack = (values) => once(() => ui.global.__valueUnpacker(readAll(values, true)))
  const types = [
    'String',
    'Number',
    'Boolean',
    'BigInt',
    'Undefined',
    'Null',
    'HostObject',
    'RegExp',
    'Error',
  ]
  return {
    ...Object.fromEntries(types.map((type) => [`createSerializable${type}`, constant])),
    createSerializableObject: (values, _, node) =>
      reference((isOnUi) => (node?.tag ? node : readAll(values, isOnUi))),
    createSerializableArray: (values) =>
      reference((isOnUi) =>
        (isOnUi ? ui.makeArray : Array.of)(...values.map((value) => read(value, isOnUi))),
      ),
    createSerializableSet: (values) =>
      reference((isOnUi) => new Set(values.map((value) => read(value, isOnUi)))),
    createSerializableMap: (keys, values) =>
      reference(
        (isOnUi) => new Map(keys.map((key, index) => [read(key, isOnUi), read(values[index], isOnUi)])),
      ),
    createSerializableInitializer: unpack,
    createSerializableWorklet: unpack,
    createSerializableNonWorkletFunction: (callback, name) =>
      reference((isOnUi) => {
        if (!isOnUi) return callback
        const remote = ui.global.__remoteFunctionUnpacker(name)
        originals.set(remote, callback)
        return remote
      }),
  }
}

exports.installWorklets = ({ fail, now, startTimer, ui, versions }) => {
  const originals = new WeakMap()
  const serializers = createSerializers(ui, originals)
  const runLater = (run, ms) => void startTimer(run, ms)
  const toFunction = (value) => originals.get(value) ?? read(value)
  function runOnUi(worklet) {
    const result = read(worklet, true)()
    ui.global.__callMicrotasks?.()
    return result
  }

  const proxy = {
    ...serializers,
    loadUnpackers: (...codes) =>
      codes.filter((_, index) => index % 3 === 0).map((code) => ui.run(`(${code})`)()),
    createShareable: (_, initial, __, decorate) =>
      once(() => ui.global.__shareableHostUnpacker(read(initial, true), read(decorate, true))),
    scheduleOnUI: (worklets) => runLater(() => read(worklets, true).map((worklet) => runOnUi(worklet))),
    runOnUISync: (worklet) => read(runOnUi(worklet)),
    runOnRuntimeSyncWithId: (_, worklet) => read(runOnUi(worklet)),
    scheduleOnRuntimeWithId: (_, worklet) => runLater(() => runOnUi(worklet)),
    scheduleOnRN: (callback, values) => runLater(() => toFunction(callback)(...(read(values) ?? []))),
    reportFatalErrorOnJS: (message) => fail(message),
    getStaticFeatureFlag: () => false,
    setDynamicFeatureFlag() {},
    getUIRuntimeHolder: () => ({}),
    getUISchedulerHolder: () => ({}),
  }
  globalThis.__workletsModuleProxy = proxy
  globalThis._WORKLETS_VERSION_CPP = versions.worklets

  const noop = () => {}
  Object.assign(ui.global, {
    ...Object.fromEntries(Object.entries(serializers).map(([name, make]) => [`_${name}`, make])),
    global: ui.global,
    performance: { now },
    _WORKLET: true,
    __RUNTIME_KIND: 2,
    __workletsModuleProxy: proxy,
    __nativeRequestAnimationFrame: (callback) => runLater(() => callback(now()), 16),
    _scheduleTimeoutCallback: (ms, id) => runLater(() => ui.global.__runTimeoutCallback(id), ms),
    _getAnimationTimestamp: now,
    _toString: String,
    _updateProps: noop,
    _maybeFlushUIUpdatesQueue: noop,
    _notifyAboutProgress: noop,
    _notifyAboutEnd: noop,
    _dispatchCommand: noop,
  })
  return true
}

exports.installReanimated = ({ versions }) => {
  let lastId = 0
  const own = { registerEventHandler: () => ++lastId, getStaticFeatureFlag: () => false }
  globalThis.__reanimatedModuleProxy = new Proxy(own, { get: (_, name) => own[name] ?? (() => {}) })
  globalThis._REANIMATED_VERSION_CPP = versions.reanimated
  return true
}
