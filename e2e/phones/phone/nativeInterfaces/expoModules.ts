// Reads the members of Expo's native modules from their Kotlin and Swift definitions.
import { readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import type { Platform } from './reactModules'
import { listFiles, listOwnModules, listPackages, readBlock } from './sources'

interface Definition {
  name?: string
  functions: Record<string, { isAsync: boolean; argumentCounts?: [min: number, max: number] }>
  properties: string[]
  events: string[]
  classes: Record<string, Definition>
  views: Record<string, Definition>
}

export type ExpoModules = Record<string, Definition>

/** Returns undefined if the definition only names a function, whose arguments are declared in another place. */
function countArguments(args: string, closure: string, isMember: boolean): [number, number] | undefined {
  if (/^\s*"[^"]+"\s*,/.test(args)) return undefined
  const [, list = ''] =
    /^\s*(?:\[[^\]]*\]\s*)?\(?([^{}=]*?)\)?\s*(?:async\b|throws\b|->|\bin\b)/.exec(closure) ?? []
  const params = list
    .replace(/\/\*.*?\*\/|<[^<>]*(<[^<>]*>)?[^<>]*>|\[[^\]]*\]/g, '')
    .split(',')
    .filter((param) => param.trim() && !/:\s*Promise\b/.test(param))
    .slice(isMember ? 1 : 0)
  const min = params.findLastIndex((param) => !param.trim().endsWith('?')) + 1
  return [min, params.length]
}

const keywords =
  /(?<![.\w])(Name|AsyncFunction|Function|Property|Constants?|Class|View|Prop|Events)(?:<[^({]*>)?\s*([({])/g

function readDefinition(body: string, isClass = false): Definition {
  const module: Definition = { functions: {}, properties: [], events: [], classes: {}, views: {} }
  let end = 0
  for (const { 0: match, 1: keyword = '', 2: bracket, index } of body.matchAll(keywords)) {
    // Skip nested definitions, because they were read together with the outer one.
    if (index < end) continue
    const opened = index + match.length - 1
    let args = ''
    ;[args, end] = bracket === '(' ? readBlock(body, opened) : ['', opened]
    const opening = /^\s*(\.\w+\([^)]*\)\s*)?(Coroutine\s*)?\{/.exec(body.slice(end))
    let closure = ''
    if (opening && keyword !== 'Name') [closure, end] = readBlock(body, end + opening[0].length - 1)

    const name = /^\s*"([^"]+)"/.exec(args)?.[1] ?? ''
    const type = /(\w+)(::class|\.self)/.exec(args)?.[1] ?? ''
    if (keyword === 'Name') module.name = name
    else if (keyword === 'Class') module.classes[name || type] = readDefinition(closure, true)
    else if (keyword === 'View') module.views[type] = readDefinition(closure)
    else if (keyword === 'Events')
      module.events = [...args.matchAll(/"([^"]+)"/g)].map(([, event = '']) => event)
    else if (keyword.endsWith('Function'))
      module.functions[name] = {
        isAsync: keyword === 'AsyncFunction',
        argumentCounts: countArguments(args, closure, isClass),
      }
    else if (name) module.properties.push(name)
    else module.properties.push(...[...closure.matchAll(/"(\w+)"\s*(to\b|:)/g)].map(([, key = '']) => key))
  }
  return module
}

const sources = {
  android: {
    folders: ['android'],
    name: /\.kt$/,
    start: /=\s*ModuleDefinition\s*\{/,
  },
  ios: {
    folders: ['ios', 'apple'],
    name: /\.swift$/,
    start: /func definition\(\)\s*->\s*ModuleDefinition\s*\{/,
  },
}

/** Some modules have their name in a constant. Replaces that constant by its value. */
const inlineName = (text: string) =>
  text.replace(/\bName\((\w+)\)/, (name, constant) => {
    const [, value] = new RegExp(`\\b${constant}\\s*=\\s*"(\\w+)"`).exec(text) ?? []
    return value ? `Name("${value}")` : name
  })

export function readExpoModules(platform: Platform) {
  const { folders, name, start } = sources[platform]
  const modules: ExpoModules = {}
  const packages = listPackages().filter((path) => /^expo(-|$)/.test(basename(path)))
  for (const owner of [...packages, ...listOwnModules()]) {
    for (const file of folders.flatMap((folder) => listFiles(join(owner, folder), name))) {
      const text = inlineName(readFileSync(file, 'utf8'))
      const found = start.exec(text)
      if (!found) continue
      const module = readDefinition(readBlock(text, found.index + found[0].length - 1)[0])
      if (module.name) modules[module.name] = module
    }
  }
  return modules
}
