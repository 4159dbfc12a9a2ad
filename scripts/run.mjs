import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { root } from './setup.mjs'

/** Runs one step and collects what it prints, so that steps side by side don't mix their lines. */
function runStep({ name, command, env }) {
  const started = Date.now()
  return new Promise((resolve) => {
    const [file, ...args] = command
    const child = spawn(process.execPath, [join(root, 'node_modules', file), ...args], {
      cwd: root,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
    })
    const lines = []
    child.stdout.on('data', (data) => lines.push(data))
    child.stderr.on('data', (data) => lines.push(data))
    child.on('close', (code) => {
      const seconds = ((Date.now() - started) / 1000).toFixed(1)
      console.log(`${code === 0 ? '✓' : '✗'} ${name} (${seconds} s)`)
      resolve({ name, code, output: Buffer.concat(lines).toString() })
    })
  })
}

/** Runs steps side by side and gives their output; prints that of failing ones, and of `show`n ones always. */
export async function runSteps(steps) {
  const results = await Promise.all(steps.map(runStep))
  const failed = results.filter((result) => result.code !== 0)
  for (const [index, result] of results.entries()) {
    if (result.code !== 0 || steps[index].show) console.log(`\n── ${result.name}\n${result.output.trimEnd()}`)
  }
  if (failed.length > 0) {
    console.error(`\nFailed: ${failed.map((result) => result.name).join(', ')}`)
    process.exit(1)
  }
  return results
}

const types = { name: 'types', command: ['tsx/dist/cli.mjs', 'scripts/check-types.ts'] }
const lint = { name: 'lint', command: ['@biomejs/biome/bin/biome', 'check', '--error-on-warnings'] }
const imports = { name: 'imports', command: ['tsx/dist/cli.mjs', 'scripts/check-imports.ts'] }
const unitTests = { name: 'unit tests', command: ['jest/bin/jest.js'], show: true }

export const quickSteps = [types, lint, imports, unitTests]
