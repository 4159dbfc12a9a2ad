// Cold start to first content, on the production build with a slowed processor, against an empty page of the same
// framework in the same run.
import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { startLocalService } from '../../e2e/localService'

const root = join(__dirname, '../..')
const CPU_SLOWDOWN = 4
const RUNS = Number(process.env.RUNS ?? 9)

/** An app of one page with one word, built like ours. */
function buildEmptyApp() {
  const folder = join(root, 'node_modules/.cache/empty-app')
  rmSync(folder, { recursive: true, force: true })
  mkdirSync(join(folder, 'app'), { recursive: true })
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'))
  const files = {
    'package.json': JSON.stringify({ name: 'empty', main: 'expo-router/entry' }),
    'app.json': JSON.stringify({
      expo: { name: 'Empty', slug: 'empty', scheme: 'empty', web: { output: 'single' } },
    }),
    'app/index.tsx': `import { Text } from 'react-native'\nexport default () => <Text>Empty</Text>\n`,
  }
  for (const [name, text] of Object.entries(files)) writeFileSync(join(folder, name), text)
  execFileSync(process.execPath, [join(root, 'node_modules/expo/bin/cli'), 'export', '--platform', 'web'], {
    cwd: folder,
    env: { ...process.env, CI: '1', EXPO_OFFLINE: '1' },
    stdio: 'ignore',
  })
  return join(folder, 'dist')
}

interface Start {
  url: string
  /** What counts as content. */
  text: string
  /** What the device remembers: nothing, or all of the start before. */
  isFirst: boolean
}

/** Opens the page as often as asked for; files and compiled scripts are in the browser's cache, as on a phone. */
async function openDevice({ url, text, isFirst }: Start) {
  // Only a profile on disk keeps compiled scripts.
  const context = await chromium.launchPersistentContext(mkdtempSync(join(tmpdir(), 'start-')), {
    executablePath: process.env.CHROMIUM_PATH,
    viewport: { width: 390, height: 844 },
  })
  // The compiler that runs this file wraps named functions in a helper that the page lacks.
  await context.addInitScript('globalThis.__name = (named) => named')
  await context.addInitScript(
    ([wanted, forgets]) => {
      if (forgets) localStorage.clear()
      else localStorage.setItem('secure:didCompleteOnboarding', 'true')
      const look = () => {
        const splash = document.getElementById('splash')
        const isUncovered = !splash || splash.style.opacity === '0'
        if (isUncovered && document.getElementById('root')?.textContent.includes(wanted)) {
          requestAnimationFrame(() => Object.assign(window, { shownAt: performance.now() }))
        } else requestAnimationFrame(look)
      }
      look()
    },
    [text, isFirst] as const,
  )

  /** Ms from the request to the frame that shows the text. */
  async function start() {
    const page = await context.newPage()
    const session = await context.newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
    await page.goto(url)
    const shownAt = await page.waitForFunction(() => (window as unknown as { shownAt?: number }).shownAt)
    const time = await shownAt.jsonValue()
    // Time for what the app stores after its start.
    await page.waitForTimeout(1500)
    await page.close()
    return time ?? Number.NaN
  }
  // The browser keeps a compiled script from its second use on.
  for (let use = 0; use < 3; use++) await start()
  return { start, close: () => context.close() }
}

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN

async function main() {
  const empty = await startLocalService({ webApp: buildEmptyApp() })
  const app = await startLocalService()
  const starts: Record<string, Start> = {
    'empty page': { url: empty.url, text: 'Empty', isFirst: false },
    'first start, to the intro': { url: app.url, text: 'Get Started', isFirst: true },
    'later start, to the shelves': { url: app.url, text: 'Trending now', isFirst: false },
  }
  const devices = new Map<string, Awaited<ReturnType<typeof openDevice>>>()
  for (const [name, start] of Object.entries(starts)) devices.set(name, await openDevice(start))
  const times = new Map(Object.keys(starts).map((name) => [name, [] as number[]]))
  // In turns, so that a busy moment of the machine meets them all.
  for (let run = 0; run < RUNS; run++) {
    for (const [name, { start }] of devices) times.get(name)?.push(await start())
  }
  const base = median(times.get('empty page') ?? [])
  for (const [name, values] of times) {
    const time = median(values)
    console.log(`${name}: ${Math.round(time)} ms, ${(time / base).toFixed(2)} times the empty page`)
  }
  await Promise.all([...devices.values(), empty, app].map((opened) => opened.close()))
}

main()
