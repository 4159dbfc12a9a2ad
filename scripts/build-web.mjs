import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join, relative } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, constants } from 'node:zlib'
import { runSteps } from './run.mjs'
import { root } from './setup.mjs'

export const webFolder = join(root, 'dist')
const stampFile = join(webFolder, '.built-from')

const listFiles = (folder) =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .sort()

/** Returns a hash of everything that a bundle is made of: the app's configuration, its sources and its packages. */
export function stampSources() {
  const files = ['main.ts', 'index.ts', 'babel.config.js', 'metro.config.js', 'package-lock.json']
  const paths = [
    ...files.map((name) => join(root, name)),
    ...['src', 'public'].flatMap((name) => listFiles(join(root, name))),
  ]
  // Load `expo/config` only here, because this file is imported before the packages are installed.
  const { getConfig } = createRequire(import.meta.url)('expo/config')
  const { exp } = getConfig(root, { isPublicConfig: true })
  const hash = createHash('sha256').update(JSON.stringify(exp))
  for (const path of paths) {
    if (!/\.test\.tsx?$/.test(path)) hash.update(relative(root, path)).update(readFileSync(path))
  }
  return hash.digest('hex')
}

/** Returns the path of the script that the page loads first. */
export function findMainScript(folder) {
  const [, script] = readFileSync(join(folder, 'index.html'), 'utf8').match(/<script src="([^"]+)"/)
  return join(folder, script)
}

/** Makes Chromium compile the whole main script in the background instead of each function at its first call. */
function addCompileHint(folder) {
  const script = findMainScript(folder)
  writeFileSync(script, `//# allFunctionsCalledOnLoad\n${readFileSync(script, 'utf8')}`)
}

const compress = promisify(brotliCompress)

async function compressFiles(folder) {
  const files = listFiles(folder).filter((file) => /\.(js|css|html|json|ttf|svg)$/.test(file))
  await Promise.all(
    files.map(async (file) => {
      const params = { [constants.BROTLI_PARAM_QUALITY]: 9 }
      writeFileSync(`${file}.br`, await compress(readFileSync(file), { params }))
    }),
  )
}

/** A step for `runSteps` that runs Expo's command line tool. */
export const expo = (name, ...args) => ({
  name,
  command: ['expo/bin/cli', ...args],
  env: { EXPO_NO_TELEMETRY: '1' },
})

/** Builds the web app into `dist/`, unless nothing has changed since the last build. */
export async function buildWeb() {
  const stamp = stampSources()
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp) return
  // Build into another folder first, so that a running service can use the old app until the new one is complete.
  const newFolder = join(root, 'node_modules/.cache/web-build')
  await runSteps([expo('web build', 'export', '--platform', 'web', '--output-dir', newFolder)])
  addCompileHint(newFolder)
  await compressFiles(newFolder)
  writeFileSync(join(newFolder, '.built-from'), stamp)
  rmSync(webFolder, { recursive: true, force: true })
  renameSync(newFolder, webFolder)
}
