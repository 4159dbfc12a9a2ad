// Installs React Native's modules, and those that packages add in the same way. Their methods are read from the
// packages' specs and native sources.
const defaults = { Promise: () => Promise.resolve(null), Boolean: () => false, String: () => '' }

/** `implementations` has the methods whose results the app needs: see `../reactNative.js` and `../services.js`. */
module.exports = ({ fail, interfaces: { reactModules } }, implementations) => {
  function makeModule(name) {
    const methods = reactModules[name]
    if (!methods) return null
    const own = { getConstants: () => ({}), ...implementations[name] }
    // Old modules, which have no spec, have their constants as properties.
    const module = Object.fromEntries(Object.entries(own).filter(([, value]) => typeof value !== 'function'))
    for (const method of methods) {
      if (method.isOptional && !own[method.name] && !name.endsWith('Cxx')) continue
      module[method.name] = (...values) => {
        if (values.length < method.minArguments)
          fail(`${name}.${method.name} needs ${method.minArguments} arguments, got ${values.length}`)
        return (own[method.name] ?? defaults[method.returns])?.(...values)
      }
    }
    return module
  }

  const modules = new Map()
  globalThis.nativeModuleProxy = new Proxy(
    {},
    {
      get(_, name) {
        if (!modules.has(name)) modules.set(name, makeModule(name))
        return modules.get(name)
      },
    },
  )
}
