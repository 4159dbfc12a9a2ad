import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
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

/** One text for all that goes into the web app: sources, packages, configuration and its settings. */
export function stampSources() {
  const hash = createHash('sha256')
  const files = [
    'main.ts',
    'index.ts',
    'app.config.ts',
    'babel.config.js',
    'metro.config.js',
    'package-lock.json',
  ]
  const folders = ['src', 'public', 'config'].map((name) => join(root, name)).filter(existsSync)
  const sources = folders.flatMap(listFiles).filter((file) => !/\.test\.tsx?$/.test(file))
  for (const file of [...files.map((name) => join(root, name)).filter(existsSync), ...sources]) {
    hash.update(relative(root, file)).update(readFileSync(file))
  }
  const configuration = readFileSync(join(root, 'app.config.ts'), 'utf8')
  const settings = [...configuration.matchAll(/'([A-Z][A-Z_]+)'|process\.env\.([A-Z_]+)/g)].map(
    ([, quoted, direct]) => quoted ?? direct,
  )
  for (const name of Object.keys(process.env).sort()) {
    if (settings.some((setting) => name.startsWith(setting))) hash.update(`${name}=${process.env[name]}\n`)
  }
  return hash.digest('hex')
}

/** The one that every start loads and runs. */
export function findMainScript(folder) {
  const [, script] = readFileSync(join(folder, 'index.html'), 'utf8').match(/<script src="([^"]+)"/)
  return join(folder, script)
}

/** Lets Chromium compile the main script ahead, on another thread, instead of function by function. */
function hintCompiler(folder) {
  const script = findMainScript(folder)
  writeFileSync(script, `//# allFunctionsCalledOnLoad\n${readFileSync(script, 'utf8')}`)
}

const compress = promisify(brotliCompress)

async function compressFiles(folder) {
  const files = listFiles(folder).filter((file) => /\.(js|css|html|json|ttf|svg)$/.test(file))
  await Promise.all(
    files.map(async (file) => {
      const packed = await compress(readFileSync(file), { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } })
      writeFileSync(`${file}.br`, packed)
    }),
  )
}

/** A step that runs Expo's own tool. */
export const expo = (name, ...args) => ({
  name,
  command: ['expo/bin/cli', ...args],
  env: { EXPO_NO_TELEMETRY: '1' },
})

/** Builds the web app into `dist/` unless it was built from the same sources before. */
export async function buildWeb() {
  const stamp = stampSources()
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp) return
  // Built beside the old one, which stays in use until the new one is whole.
  const fresh = join(root, 'node_modules/.cache/web-build')
  await runSteps([expo('web build', 'export', '--platform', 'web', '--output-dir', fresh)])
  hintCompiler(fresh)
  await compressFiles(fresh)
  writeFileSync(join(fresh, '.built-from'), stamp)
  rmSync(webFolder, { recursive: true, force: true })
  renameSync(fresh, webFolder)
}
