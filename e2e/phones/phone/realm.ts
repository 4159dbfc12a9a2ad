import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import vm from 'node:vm'

/** A JavaScript environment with its own globals: only those of the language, none of browsers or Node. */
export function createRealm() {
  const context = vm.createContext({})
  const run = (code: string, filename = 'realm.js') => vm.runInContext(code, context, { filename })
  run("for (const name of ['WebAssembly', 'SharedArrayBuffer', 'console']) delete globalThis[name]")

  const modules = new Map<string, { exports: unknown }>()
  /** Runs a CommonJS module in this realm, so that its objects pass the bundle's `instanceof` checks. */
  function load(file: string) {
    let module = modules.get(file)
    if (!module) {
      module = { exports: {} }
      modules.set(file, module)
      const start = vm.compileFunction(readFileSync(file, 'utf8'), ['module', 'exports', 'require'], {
        parsingContext: context,
        filename: file,
      })
      start(module, module.exports, (name: string) => load(join(dirname(file), name)))
    }
    return module.exports
  }

  return { global: run('globalThis'), run, load }
}
