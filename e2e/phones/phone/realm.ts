import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import vm from 'node:vm'

const scripts = new Map<string, vm.Script>()

/** Compiles each file only once, because compiling a file takes longer than running it. */
function readScript(filename: string) {
  const script = scripts.get(filename) ?? new vm.Script(readFileSync(filename, 'utf8'), { filename })
  scripts.set(filename, script)
  return script
}

/** A JavaScript environment with its own globals: only those of the language, none of browsers or Node. */
export function createRealm() {
  const context = vm.createContext({})
  const run = (code: string) => vm.runInContext(code, context)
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

  return {
    global: run('globalThis'),
    run,
    runFile: (file: string) => readScript(file).runInContext(context),
    load,
  }
}
