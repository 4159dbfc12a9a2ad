// Checks all types, with those that no source holds: the routes, and that a browser's twin offers what the phones'
// module offers. What it would lack is undefined there, and nothing else would say so.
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

function compareTwins() {
  const twins = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.web\.tsx?$/.test(path))
    .map((path) => `../../src/${path.replaceAll('\\', '/').replace(/\.web\.tsx?$/, '')}`)
  return twins
    .map(
      (twin, index) =>
        `export const twin${index}: typeof import('${twin}') = {} as typeof import('${twin}.web')\n`,
    )
    .join('')
}

try {
  run('expo/bin/cli', 'customize', 'tsconfig.json')
  mkdirSync(join(root, '.expo/types'), { recursive: true })
  writeFileSync(join(root, '.expo/types/twins.ts'), compareTwins())
  run('typescript/bin/tsc', '--noEmit')
} catch (error) {
  const { stdout, stderr } = error as { stdout?: string; stderr?: string }
  console.error(stdout, stderr)
  process.exit(1)
}
