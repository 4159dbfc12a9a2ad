// Generates the types of all routes, and then runs the type check.
//
// The compiler resolves imports to `name.ts` and never to `name.web.ts`, so it wouldn't notice if `name.web.ts` lacked
// an export. This script therefore also generates a file that compares the exports of both.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const run = (file: string, ...args: string[]) =>
  execFileSync(process.execPath, [join(root, 'node_modules', file), ...args], {
    cwd: root,
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
    encoding: 'utf8',
  })

function makeWebModuleTypes() {
  const modules = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.web\.tsx?$/.test(path))
    .map((path) => `../../src/${path.replaceAll('\\', '/').replace(/\.web\.tsx?$/, '')}`)
  return modules
    .map(
      (path, index) =>
        `export const module${index}: typeof import('${path}') = {} as typeof import('${path}.web')\n`,
    )
    .join('')
}

try {
  run('expo/bin/cli', 'customize', 'tsconfig.json')
  mkdirSync(join(root, '.expo/types'), { recursive: true })
  writeFileSync(join(root, '.expo/types/twins.ts'), makeWebModuleTypes())
  run('typescript/bin/tsc', '--noEmit')
} catch (error) {
  const { stdout, stderr } = error as { stdout?: string; stderr?: string }
  console.error(stdout, stderr)
  process.exit(1)
}
