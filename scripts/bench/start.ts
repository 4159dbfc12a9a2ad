// Cold start to first content, on the production build, against an empty app of the same framework. Each round
// opens a fresh browser for every start and takes the ratios within itself, so that a busy machine meets them all.
// `BUILDS=/path/to/dist,…` measures other builds beside this one; `COLD=1` without what browsers keep of a script.
import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { startLocalService } from '../../e2e/localService'

const root = join(__dirname, '../..')
const CPU_SLOWDOWN = Number(process.env.SLOWDOWN ?? 4)
const ROUNDS = Number(process.env.ROUNDS ?? 9)
const isCold = process.env.COLD === '1'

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

/** Runs in the page: tells when the text shows. */
function watch({ text, isFirst }: Start) {
  if (isFirst) localStorage.clear()
  else localStorage.setItem('secure:didCompleteOnboarding', 'true')
  const look = () => {
    const splash = document.getElementById('splash')
    const isUncovered = !splash || splash.style.opacity === '0'
    if (isUncovered && document.getElementById('root')?.textContent?.includes(text)) {
      requestAnimationFrame(() => window.tellShown(performance.now()))
    } else requestAnimationFrame(look)
  }
  look()
}

declare global {
  interface Window {
    tellShown(time: number): void
  }
}

/** Opens the app in a new browser; `folder` holds what the device remembers. */
async function open(start: Start, folder: string) {
  const context = await chromium.launchPersistentContext(folder, {
    executablePath: process.env.CHROMIUM_PATH,
    viewport: { width: 390, height: 844 },
  })
  const page = context.pages()[0] ?? (await context.newPage())
  const session = await context.newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  const readWork = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN)
  }
  // The compiler that runs this file wraps named functions in a helper that the page lacks.
  await context.addInitScript('globalThis.__name = (named) => named')
  await context.addInitScript(watch, start)
  const before = await readWork()
  const shown = new Promise<{ clock: number; work: number }>((resolve) => {
    void context.exposeFunction('tellShown', async (clock: number) =>
      resolve({ clock, work: (await readWork()) - before }),
    )
  })
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  await page.goto(start.url)
  const times = await shown
  // Time for what the app stores after its start.
  await page.waitForTimeout(1500)
  await context.close()
  return times
}

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN

async function main() {
  const builds = [join(root, 'dist'), ...(process.env.BUILDS?.split(',') ?? [])]
  const services = await Promise.all(
    [buildEmptyApp(), ...builds].map((webApp) => startLocalService({ webApp })),
  )
  const [emptyUrl = '', ...urls] = services.map(({ url }) => url)
  const starts = new Map<string, Start>([['empty app', { url: emptyUrl, text: 'Empty', isFirst: false }]])
  for (const [index, url] of urls.entries()) {
    starts.set(`${builds[index]}: first, to the intro`, { url, text: 'Get Started', isFirst: true })
    starts.set(`${builds[index]}: later, to the shelves`, { url, text: 'Trending now', isFirst: false })
  }

  const devices = [...starts].map(([name, start]) => {
    const folder = mkdtempSync(join(tmpdir(), 'start-'))
    const run = () => {
      if (isCold) rmSync(join(folder, 'Default/Code Cache'), { recursive: true, force: true })
      return open(start, folder)
    }
    return { name, folder, run }
  })
  // The browser keeps a compiled script from its second use on.
  for (let use = 0; use < (isCold ? 1 : 3); use++) await Promise.all(devices.map(({ run }) => run()))

  const times: Record<
    string,
    { clock: number[]; work: number[]; clockRatio: number[]; workRatio: number[] }
  > = {}
  for (let round = 0; round < ROUNDS; round++) {
    let base = { clock: 1, work: 1 }
    for (const { name, run } of devices) {
      const { clock, work } = await run()
      if (name === 'empty app') base = { clock, work }
      times[name] ??= { clock: [], work: [], clockRatio: [], workRatio: [] }
      times[name].clock.push(clock)
      times[name].work.push(work)
      times[name].clockRatio.push(clock / base.clock)
      times[name].workRatio.push(work / base.work)
    }
  }
  for (const [name, { clock, work, clockRatio, workRatio }] of Object.entries(times)) {
    console.log(
      `${name}: ${median(clock).toFixed()} ms, ${median(clockRatio).toFixed(2)} times the empty app; ` +
        `main thread ${median(work).toFixed()} ms, ${median(workRatio).toFixed(2)} times`,
    )
  }
  for (const { folder } of devices) rmSync(folder, { recursive: true, force: true })
  await Promise.all(services.map((service) => service.close()))
}

main()
