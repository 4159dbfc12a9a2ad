import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expo, stampSources } from '../../scripts/build-web.mjs'
import { runSteps } from '../../scripts/run.mjs'
import { root } from '../../scripts/setup.mjs'

const folder = join(root, 'node_modules/.cache/phones')
const stampFile = join(folder, '.built-from')

/** Builds the Android and the iOS bundle, unless they were built from the same sources before. */
export async function buildPhoneBundles() {
  const stamp = stampSources()
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp) return
  const bundles = expo(
    'Android and iOS bundles',
    // Build the JavaScript of a release, but without bytecode, which `nativeBuilds/bytecode.ts` compiles.
    ...['export', '--platform', 'android', '--platform', 'ios', '--no-bytecode', '--no-minify'],
    ...['--output-dir', folder],
  )
  await runSteps([bundles])
  writeFileSync(stampFile, stamp)
}

const tsx = (name, ...args) => ({ name, command: ['tsx/dist/cli.mjs', ...args] })

/** Runs the journeys with these names. Without names, runs all journeys. */
export const journeys = (...names) => [
  tsx('Android journeys', 'e2e/phones/runJourneys.ts', 'android', ...names),
  tsx('iOS journeys', 'e2e/phones/runJourneys.ts', 'ios', ...names),
]

export const phoneChecks = [...journeys(), tsx('native builds', 'e2e/phones/nativeBuilds/check.ts')]
