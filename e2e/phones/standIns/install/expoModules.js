// Installs Expo's native modules. Their members are read from the packages' native sources. `../expo.js` implements
// the members whose results the app needs. All others return no value.
class EventEmitter {
  #listeners = {}
  addListener(event, listener) {
    this.#listeners[event] ??= new Set()
    this.#listeners[event].add(listener)
    return { remove: () => this.removeListener(event, listener) }
  }
  removeListener(event, listener) {
    this.#listeners[event]?.delete(listener)
  }
  removeAllListeners(event) {
    delete this.#listeners[event]
  }
  emit(event, ...values) {
    for (const listener of [...(this.#listeners[event] ?? [])]) listener.call(this, ...values)
  }
}

let lastShared = 0
class SharedObject extends EventEmitter {
  __expo_shared_object_id__ = ++lastShared
  release() {
    this.__expo_shared_object_id__ = 0
  }
}

module.exports = (
  { fail, randomUUID, startTimer, interfaces: { expoModules, expoViews } },
  implementations,
) => {
  const checkUse = (object, label) => {
    if (object.__expo_shared_object_id__ === 0) fail(`${label} is used after its release`)
  }

  /** Delays an asynchronous result a little, because native modules run on another thread. */
  const resolveLater = (result) => new Promise((resolve) => startTimer(() => resolve(result), 3))

  function addMembers(target, label, { functions, properties }, own = {}) {
    for (const [name, { isAsync, argumentCounts }] of Object.entries(functions)) {
      target[name] = function (...args) {
        checkUse(this, `${label}.${name}`)
        if (argumentCounts && (args.length < argumentCounts[0] || args.length > argumentCounts[1]))
          fail(
            `${label}.${name} takes ${[...new Set(argumentCounts)].join(' to ')} arguments, got ${args.length}`,
          )
        const result = own[name]?.apply(this, args)
        return isAsync ? Promise.resolve(result).then(resolveLater) : result
      }
    }
    for (const name of properties) {
      Object.defineProperty(target, name, {
        configurable: true,
        enumerable: true,
        get() {
          checkUse(this, `${label}.${name}`)
          return typeof own[name] === 'function' ? own[name](this) : (own[name] ?? null)
        },
        set(value) {
          checkUse(this, `${label}.${name}`)
          own.setters?.[name]?.(this, value)
        },
      })
    }
  }

  function makeModule(name, definition) {
    const own = implementations[name] ?? {}
    const module = Object.assign(new EventEmitter(), { __expo_module_name__: name })
    addMembers(module, name, definition, own)
    // The constants of this module can't be read from its definition, because a helper function creates them.
    if (name === 'ExponentConstants') Object.assign(module, own)
    for (const [type, members] of Object.entries(definition.classes)) {
      const ownMembers = Object.hasOwn(own, type) ? own[type] : {}
      module[type] = class extends SharedObject {
        constructor(...values) {
          super()
          ownMembers.create?.(this, ...values)
        }
        release() {
          ownMembers.release?.(this)
          super.release()
        }
      }
      addMembers(module[type].prototype, `${name}.${type}`, members, ownMembers)
    }
    module.ViewPrototypes = {}
    return module
  }

  const modules = {}
  for (const [name, definition] of Object.entries(expoModules)) {
    let module
    Object.defineProperty(modules, name, { get: () => (module ??= makeModule(name, definition)) })
  }
  globalThis.expo = {
    modules,
    EventEmitter,
    NativeModule: EventEmitter,
    SharedObject,
    SharedRef: SharedObject,
    uuidv4: randomUUID,
    installOnUIRuntime() {},
    getViewConfig(name, view) {
      const views = expoViews[name] ?? {}
      const { properties = [], events = [] } = views[view] ?? Object.values(views)[0] ?? {}
      return {
        validAttributes: Object.fromEntries(properties.map((property) => [property, true])),
        directEventTypes: Object.fromEntries(
          events.map((event) => [`top${event}`, { registrationName: event }]),
        ),
      }
    },
  }
}
