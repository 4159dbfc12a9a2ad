// Installs what the other scripts need. Uses only Node itself, because it runs before the packages are installed.
import { execFileSync, spawnSync } from 'node:child_process'
import { copyFileSync, existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

// Ignore `.env`, which has the settings of a release. These scripts build the app for the local service.
process.env.EXPO_NO_DOTENV = '1'

const lockFile = join(root, 'package-lock.json')
const installedLockFile = join(root, 'node_modules', '.installed-lock.json')

/** Installs the packages again whenever `package-lock.json` has changed. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major < 20 || (major === 20 && minor < 19)) {
    fail(`This project needs Node 20.19 or newer. You have ${process.versions.node}.`)
  }
  const installedLock = existsSync(installedLockFile) && readFileSync(installedLockFile, 'utf8')
  if (installedLock === readFileSync(lockFile, 'utf8')) return
  console.log('Installing packages. This takes a minute or two …')
  const isWindows = process.platform === 'win32'
  const npm = isWindows ? 'npm.cmd' : 'npm'
  const { status } = spawnSync(npm, ['ci'], { cwd: root, stdio: 'inherit', shell: isWindows })
  if (status !== 0) fail('Installing the packages failed. See the messages above.')
  copyFileSync(lockFile, installedLockFile)
}

const browserNames = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/** On macOS and Windows, Chrome isn't on the PATH, so look for it in its default folders. */
const { PROGRAMFILES, LOCALAPPDATA } = process.env
const defaultPaths = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  ...[PROGRAMFILES, LOCALAPPDATA].flatMap((folder) =>
    folder ? [join(folder, 'Google/Chrome/Application/chrome.exe')] : [],
  ),
]

export function findBrowser() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH
  const folders = (process.env.PATH ?? '').split(delimiter)
  const candidates = folders.flatMap((folder) => browserNames.map((name) => join(folder, name)))
  return [...candidates, ...defaultPaths].find((path) => existsSync(path))
}

/** Returns the path of Chromium or Chrome. Installs Chromium if that is possible without asking for a password. */
export function ensureBrowser() {
  const browser = findBrowser()
  if (browser) return browser
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …')
    try {
      execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit' })
      // The headless shell makes the browser tests faster. Older releases of Debian don't have it.
      for (const name of ['chromium', 'chromium-headless-shell']) {
        execFileSync('apt-get', ['install', '-y', '-qq', name], { stdio: ['ignore', 'ignore', 'inherit'] })
      }
    } catch {
      // If the installation fails, the message below says what to do.
    }
    const installed = findBrowser()
    if (installed) return installed
  }
  fail('The browser tests need Chromium or Chrome. Install one, or set CHROMIUM_PATH to its path.')
}

export function fail(message) {
  console.error(`\n${message}`)
  process.exit(1)
}
