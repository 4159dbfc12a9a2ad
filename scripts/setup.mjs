// What a machine with only Node and git still lacks: the packages, and a browser for the tests.
// Plain Node, since it runs before anything is installed.
import { execFileSync, spawnSync } from 'node:child_process'
import { copyFileSync, existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

// `.env` holds the settings of a release. What these commands build and start talks to the local service.
process.env.EXPO_NO_DOTENV = '1'

const lockFile = join(root, 'package-lock.json')
const installedLock = join(root, 'node_modules', '.installed-lock.json')

export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    fail(`Node 20.19 or newer is needed; this is ${process.versions.node}.`)
  }
  const installed = existsSync(installedLock) && readFileSync(installedLock, 'utf8')
  if (installed === readFileSync(lockFile, 'utf8')) return
  console.log('Installing packages …')
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm'
  const result = spawnSync(npm, ['ci'], { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' })
  if (result.status !== 0) fail('The packages could not be installed: see the lines above.')
  copyFileSync(lockFile, installedLock)
}

const browserNames = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/** Where Chrome's installers put it on a Mac and on Windows: it is never on the PATH there. */
const { PROGRAMFILES, LOCALAPPDATA } = process.env
const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  ...[PROGRAMFILES, LOCALAPPDATA].flatMap((folder) =>
    folder ? [join(folder, 'Google/Chrome/Application/chrome.exe')] : [],
  ),
]

/** The full path of a Chromium: the setting CHROMIUM_PATH, else the first one on the PATH, else Chrome's own place. */
export function findBrowser() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of browserNames) {
      const path = join(folder, name)
      if (existsSync(path)) return path
    }
  }
  return usualPlaces.find((path) => existsSync(path))
}

export function ensureBrowser() {
  const found = findBrowser()
  if (found) return found
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …')
    try {
      execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit' })
      execFileSync('apt-get', ['install', '-y', '-qq', 'chromium'], {
        stdio: ['ignore', 'ignore', 'inherit'],
      })
    } catch {
      // The sentence below says what to do.
    }
    const installed = findBrowser()
    if (installed) return installed
  }
  fail('The browser tests need Chromium or Chrome: install one, or set CHROMIUM_PATH to where it is.')
}

export function fail(sentence) {
  console.error(`\n${sentence}`)
  process.exit(1)
}
