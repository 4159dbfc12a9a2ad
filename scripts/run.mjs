import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import { root } from './setup.mjs'

/** Returns the number of passed tests from the output of Jest or Playwright. */
const countPassed = (output) =>
  [...output.matchAll(/^(?:Tests:.*?| +)(\d+) (?:passed|flaky)/gm)].reduce(
    (sum, [, count]) => sum + Number(count),
    0,
  )

/** Returns the browser tests that failed once, and passed when they were repeated. Playwright calls them "flaky". */
const listRepeated = (output) => output.match(/^ +\d+ flaky((?:\n {4}.*)+)/m)?.[1].replace(/ ─*$/gm, '')

/**
 * Runs a script from `node_modules`: `command` has its path and arguments. Collects the output instead of printing it,
 * because several steps run at the same time.
 */
function runStep({ name, command: [file, ...args], env }) {
  const started = Date.now()
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [join(root, 'node_modules', file), ...args], {
      cwd: root,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
    })
    const chunks = []
    child.stdout.on('data', (chunk) => chunks.push(chunk))
    child.stderr.on('data', (chunk) => chunks.push(chunk))
    child.on('close', (code) => {
      const output = Buffer.concat(chunks).toString().trimEnd()
      // `FORCE_COLOR` adds colors to the output.
      const plainOutput = stripVTControlCharacters(output)
      const passed = countPassed(plainOutput)
      const seconds = ((Date.now() - started) / 1000).toFixed(1)
      console.log(`${code === 0 ? '✓' : '✗'} ${name}${passed ? `: ${passed} passed` : ''} (${seconds} s)`)
      const repeated = listRepeated(plainOutput)
      if (repeated) console.log(`  Failed once, but passed when repeated:${repeated}`)
      resolve({ name, passed, hasFailed: code !== 0, output })
    })
  })
}

/** Runs steps in parallel and returns the number of passed tests. If any step fails, prints its output and exits. */
export async function runSteps(steps) {
  console.log(`Running: ${steps.map(({ name }) => name).join(', ')} …`)
  const results = await Promise.all(steps.map(runStep))
  const failed = results.filter(({ hasFailed }) => hasFailed)
  for (const { name, output } of failed) console.log(`\n── ${name}\n${output}`)
  if (failed.length > 0) {
    console.error(`\nFailed: ${failed.map(({ name }) => name).join(', ')}`)
    process.exit(1)
  }
  return results.reduce((sum, { passed }) => sum + passed, 0)
}

export const quickSteps = [
  { name: 'types', command: ['tsx/dist/cli.mjs', 'scripts/check-types.ts'] },
  { name: 'lint', command: ['@biomejs/biome/bin/biome', 'check', '--error-on-warnings'] },
  { name: 'import rules', command: ['tsx/dist/cli.mjs', 'scripts/check-imports.ts'] },
  { name: 'unit tests', command: ['jest/bin/jest.js'] },
]
