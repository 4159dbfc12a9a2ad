// React Native's modules and their kin: the methods that the packages have, with the answers that matter.
const defaults = { Promise: () => Promise.resolve(null), Boolean: () => false, String: () => '' }

module.exports = ({ fail, interfaces: { reactModules } }, answers) => {
  function makeModule(name) {
    const methods = reactModules[name]
    if (!methods) return null
    const own = { getConstants: () => ({}), ...answers[name] }
    // The constants of the older modules are members of theirs.
    const module = Object.fromEntries(Object.entries(own).filter(([, value]) => typeof value !== 'function'))
    for (const method of methods) {
      if (method.isOptional && !own[method.name] && !name.endsWith('Cxx')) continue
      module[method.name] = (...values) => {
        if (values.length < method.needed)
          fail(`${name}.${method.name} needs ${method.needed} arguments, got ${values.length}`)
        return (own[method.name] ?? defaults[method.answer])?.(...values)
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
