import { existsSync, readdirSync } from 'node:fs'
import { join } from 'node:path'

const packages = join(__dirname, '../../../../node_modules')
const ownModules = join(__dirname, '../../../../modules')

export const listPackages = () =>
  readdirSync(packages)
    .flatMap((name) =>
      name.startsWith('@') ? readdirSync(join(packages, name)).map((own) => `${name}/${own}`) : name,
    )
    .map((name) => join(packages, name))
    .filter((folder) => existsSync(join(folder, 'package.json')))

export const listOwnModules = () => readdirSync(ownModules).map((name) => join(ownModules, name))

export const listFiles = (folder: string, name: RegExp) =>
  existsSync(folder)
    ? readdirSync(folder, { recursive: true, withFileTypes: true })
        .filter((entry) => entry.isFile() && name.test(entry.name))
        .map((entry) => join(entry.parentPath, entry.name))
        .filter((file) => !/__tests__|\/(test|androidTest)\//.test(file))
    : []

const closingBrackets: Record<string, string> = { '{': '}', '(': ')' }

/**
 * Returns the text between the bracket at `start` and its closing bracket, and the index after that bracket. Ignores
 * brackets in strings and comments.
 */
export function readBlock(text: string, start: number): [string, number] {
  const opening = text.charAt(start)
  let depth = 0
  for (let i = start; i < text.length; i++) {
    const skipped = /^(\/\/.*|\/\*[\s\S]*?\*\/|"""[\s\S]*?"""|"(\\.|[^"\\])*")/.exec(text.slice(i, i + 4000))
    if (skipped) i += skipped[0].length - 1
    else if (text[i] === opening) depth++
    else if (text[i] === closingBrackets[opening] && --depth === 0) return [text.slice(start + 1, i), i + 1]
  }
  return [text.slice(start + 1), text.length]
}
