// Measures how long the app takes to show its first content, and compares this with an empty Expo app.
// `BUILDS=/path/to/dist,…` also measures other builds. `COLD=1` clears the browser's cache of compiled scripts.
//
// Each round launches all apps one after another. Only launches of the same round are compared, because the load of the
// machine changes over time.
import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { startLocalService } from '../../e2e/helpers/localService'

const root = join(__dirname, '../..')
const CPU_SLOWDOWN = Number(process.env.SLOWDOWN ?? 4)
const ROUNDS = Number(process.env.ROUNDS ?? 9)
const isCold = process.env.COLD === '1'

/** Builds an app that only shows the word "Empty". */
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

interface Launch {
  url: string
  /** The launch is complete when the page shows this text. */
  text: string
  /** True simulates the first launch on a device, by clearing the app's storage. */
  isFirst: boolean
}

/** Reports when the page shows the text. Playwright runs this in the page. */
function reportText({ text, isFirst }: Launch) {
  if (isFirst) localStorage.clear()
  else localStorage.setItem('secure:didCompleteOnboarding', 'true')
  const checkPage = () => {
    const splash = document.getElementById('splash')
    const isSplashHidden = !splash || splash.style.opacity === '0'
    if (isSplashHidden && document.getElementById('root')?.textContent?.includes(text)) {
      requestAnimationFrame(() => window.reportShown(performance.now()))
    } else requestAnimationFrame(checkPage)
  }
  checkPage()
}

declare global {
  interface Window {
    reportShown(time: number): void
  }
}

/** Launches the app in a new browser that stores its data in `folder`. */
async function open(launch: Launch, folder: string) {
  const context = await chromium.launchPersistentContext(folder, {
    executablePath: process.env.CHROMIUM_PATH,
    viewport: { width: 390, height: 844 },
  })
  const page = context.pages()[0] ?? (await context.newPage())
  const session = await context.newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  const readCpuTime = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN)
  }
  // esbuild wraps named functions in calls of `__name`, which doesn't exist in the page.
  await context.addInitScript('globalThis.__name = (named) => named')
  await context.addInitScript(reportText, launch)
  const before = await readCpuTime()
  let report = (_times: { wallTime: number; cpuTime: number }) => {}
  const shown = new Promise<Parameters<typeof report>[0]>((resolve) => {
    report = resolve
  })
  await context.exposeFunction('reportShown', async (wallTime: number) =>
    report({ wallTime, cpuTime: (await readCpuTime()) - before }),
  )
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  await page.goto(launch.url)
  const times = await shown
  // Wait until the app has stored its data, which the next launch uses.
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
  const launches = new Map<string, Launch>([['empty app', { url: emptyUrl, text: 'Empty', isFirst: false }]])
  for (const [index, url] of urls.entries()) {
    launches.set(`${builds[index]}: first launch, until the intro`, {
      url,
      text: 'Get Started',
      isFirst: true,
    })
    launches.set(`${builds[index]}: later launch, until the shelves`, {
      url,
      text: 'Trending now',
      isFirst: false,
    })
  }

  const devices = [...launches].map(([name, launch]) => {
    const folder = mkdtempSync(join(tmpdir(), 'start-'))
    const run = () => {
      if (isCold) rmSync(join(folder, 'Default/Code Cache'), { recursive: true, force: true })
      return open(launch, folder)
    }
    return { name, folder, run }
  })
  // Chromium caches a compiled script only at its second use, so don't measure the first launches.
  for (let count = 0; count < (isCold ? 1 : 3); count++) await Promise.all(devices.map(({ run }) => run()))

  const times: Record<
    string,
    { wallTime: number[]; cpuTime: number[]; wallRatio: number[]; cpuRatio: number[] }
  > = {}
  for (let round = 0; round < ROUNDS; round++) {
    let base = { wallTime: 1, cpuTime: 1 }
    for (const { name, run } of devices) {
      const { wallTime, cpuTime } = await run()
      if (name === 'empty app') base = { wallTime, cpuTime }
      times[name] ??= { wallTime: [], cpuTime: [], wallRatio: [], cpuRatio: [] }
      times[name].wallTime.push(wallTime)
      times[name].cpuTime.push(cpuTime)
      times[name].wallRatio.push(wallTime / base.wallTime)
      times[name].cpuRatio.push(cpuTime / base.cpuTime)
    }
  }
  for (const [name, { wallTime, cpuTime, wallRatio, cpuRatio }] of Object.entries(times)) {
    console.log(
      `${name}: ${median(wallTime).toFixed()} ms, ${median(wallRatio).toFixed(2)} times as long as the empty app; ` +
        `CPU time of the main thread ${median(cpuTime).toFixed()} ms, ${median(cpuRatio).toFixed(2)} times`,
    )
  }
  for (const { folder } of devices) rmSync(folder, { recursive: true, force: true })
  await Promise.all(services.map((service) => service.close()))
}

main()
