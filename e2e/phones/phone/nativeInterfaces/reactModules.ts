// Reads the methods of React Native's modules, and of packages that add modules in the same way. New modules have specs
// in JavaScript. The methods of old ones are read from their Java, Kotlin and Objective-C code.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { listFiles, listPackages, readBlock } from './sources'

export interface Method {
  name: string
  /** True if the method may be missing on one of the platforms. */
  isOptional?: boolean
  minArguments: number
  /** "Promise", "Boolean", "String", … */
  returns: string
}

export type ReactModules = Record<string, Method[]>
export type Platform = 'android' | 'ios'

interface Annotation {
  type: string
  typeAnnotation?: Annotation
  params: { optional: boolean; typeAnnotation: Annotation }[]
  returnTypeAnnotation: Annotation
}

function readSpecs(platform: Platform) {
  const { FlowParser } = require('@react-native/codegen/lib/parsers/flow/parser.js')
  const { TypeScriptParser } = require('@react-native/codegen/lib/parsers/typescript/parser.js')
  const folders = listPackages().flatMap((folder) => {
    const { codegenConfig } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
    return [codegenConfig]
      .flat()
      .flatMap((config) => config?.jsSrcsDir ?? [])
      .map((own) => join(folder, own))
  })
  const modules: ReactModules = {}
  for (const folder of [join(__dirname, '../../../../node_modules/react-native/src/private'), ...folders]) {
    for (const file of listFiles(folder, /(?<!\.d)\.(js|tsx?)$/)) {
      // Remove arrays from union types, because the parser doesn't support them.
      const text = readFileSync(file, 'utf8').replace(/ \| \w+\[\]/g, '')
      if (!/extends TurboModule\b/.test(text)) continue
      const parser = file.endsWith('.js') ? new FlowParser() : new TypeScriptParser()
      for (const { moduleName, excludedPlatforms = [], spec } of Object.values<{
        moduleName: string
        excludedPlatforms?: string[]
        spec?: { methods: { name: string; optional: boolean; typeAnnotation: Annotation }[] }
      }>(parser.parseString(text, file).modules)) {
        const isOther = excludedPlatforms.some((name) => name.toLowerCase() === platform)
        if (!spec || (isOther && !moduleName.endsWith('Cxx'))) continue
        modules[moduleName] = spec.methods.map(({ name, optional, typeAnnotation }) => {
          const { params, returnTypeAnnotation } = typeAnnotation.typeAnnotation ?? typeAnnotation
          const required = params.filter(
            ({ optional, typeAnnotation: { type } }) => !optional && !type.startsWith('Nullable'),
          )
          return {
            name,
            isOptional: optional,
            minArguments: required.length,
            returns: returnTypeAnnotation.type.replace('TypeAnnotation', ''),
          }
        })
      }
    }
  }
  return modules
}

/** Returns the module's name and methods. The name is undefined if the file defines no module. */
export function readAndroidModule(text: string): [string | undefined, Method[]] {
  const [, name, constant] =
    /getName\(\)(?:\s*:\s*String)?\s*(?:=|\{\s*return)\s*(?:"(\w+)"|(\w+))/.exec(text) ?? []
  const methods = text.matchAll(
    /@ReactMethod\b(?:\([^)]*\))?\s+(?:(?:public|override|final|@\w+)\s+)*(?:fun|[\w<>]+)\s+(\w+)\s*\(([^)]*)\)/g,
  )
  return [
    name ?? new RegExp(`\\b${constant}\\s*=\\s*"(\\w+)"`).exec(text)?.[1],
    [...methods].map(([, name = '', list = '']) => ({
      name,
      minArguments: list.split(',').filter((param) => param.trim() && !/\bPromise\b/.test(param)).length,
      returns: /\bPromise\b/.test(list) ? 'Promise' : 'Void',
    })),
  ]
}

export function readIosModule(text: string): [string | undefined, Method[]] {
  const [isModule, name] = /\bRCT_(?:EXPORT|EXTERN)_MODULE\((\w*)/.exec(text) ?? []
  const methods = text.matchAll(/\bRCT_(?:EXPORT|EXTERN|REMAP)_METHOD(?=\()/g)
  return [
    isModule && (name || /@implementation (?:RCT)?(\w+)/.exec(text)?.[1]),
    [...methods].map(({ 0: { length }, index }) => {
      const [signature] = readBlock(text, index + length)
      const isPromise = signature.includes('RCTPromise')
      const params = signature.match(/:\s*\(/g)?.length ?? 0
      return {
        name: /\w+/.exec(signature)?.[0] ?? '',
        minArguments: isPromise ? params - 2 : params,
        returns: isPromise ? 'Promise' : 'Void',
      }
    }),
  ]
}

function readOldModules(platform: Platform) {
  const [folder, name, read] =
    platform === 'ios'
      ? (['', /\.mm?$/, readIosModule] as const)
      : (['android', /\.(java|kt)$/, readAndroidModule] as const)
  // Skip React Native's own modules, which all have specs, and Expo's modules, which `expoModules.ts` reads.
  const packages = listPackages().filter((path) => !/\/(react-native|expo[^/]*)$/.test(path))
  const files = packages.flatMap((path) => listFiles(join(path, folder), name))
  const modules: ReactModules = {}
  for (const file of files) {
    const [module, methods] = read(readFileSync(file, 'utf8'))
    if (module) modules[module] = methods
  }
  return modules
}

export const readReactModules = (platform: Platform): ReactModules => ({
  ...readOldModules(platform),
  ...readSpecs(platform),
})
