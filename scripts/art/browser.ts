import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { buffer } from 'node:stream/consumers'
import { chromium } from 'playwright-core'
import { ModuleKind, ScriptTarget, transpileModule } from 'typescript'

const here = __dirname
const fonts = join(here, 'node_modules/@expo-google-fonts')

const faces = {
  'Playfair Display': 'playfair-display/700Bold/PlayfairDisplay_700Bold.ttf',
  'Playfair Italic': 'playfair-display/600SemiBold_Italic/PlayfairDisplay_600SemiBold_Italic.ttf',
  Oswald: 'oswald/600SemiBold/Oswald_600SemiBold.ttf',
  'Marck Script': 'marck-script/400Regular/MarckScript_400Regular.ttf',
  Cinzel: 'cinzel/700Bold/Cinzel_700Bold.ttf',
  'DM Serif Display': 'dm-serif-display/400Regular/DMSerifDisplay_400Regular.ttf',
  Fraunces: 'fraunces/700Bold/Fraunces_700Bold.ttf',
  Jakarta: 'plus-jakarta-sans/800ExtraBold/PlusJakartaSans_800ExtraBold.ttf',
}
const styles = Object.entries(faces)
  .map(([name, path]) => `@font-face { font-family: '${name}'; src: url('/font/${path}') }`)
  .join('\n')

/** Compiles a file of the `stage` folder to JavaScript. */
const compile = (path: string) => {
  const source = readFileSync(join(here, 'stage', `${path}.ts`), 'utf8')
  const compilerOptions = { module: ModuleKind.ESNext, target: ScriptTarget.ES2022 }
  return transpileModule(source, { compilerOptions }).outputText
}

/** Opens a page in Chromium that runs the functions of `stage/main.ts`. Layers of clips are returned as raw pixels. */
export const openStage = async () => {
  let received: Buffer[] = []
  const server = createServer(async (request, response) => {
    const path = decodeURIComponent(request.url ?? '/')
    if (request.method === 'POST') {
      received.push(await buffer(request))
      response.end()
    } else if (path === '/') response.setHeader('content-type', 'text/html').end(`<style>${styles}</style>`)
    else if (path.startsWith('/font/')) response.end(readFileSync(join(fonts, path.slice(6))))
    else if (path === '/favicon.ico') response.end()
    else response.setHeader('content-type', 'text/javascript').end(compile(path))
  }).listen(0, '127.0.0.1')
  await once(server, 'listening')

  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium',
    args: [
      '--use-gl=angle',
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
    ],
  })
  const page = await browser.newPage()
  page.on('pageerror', (error) => console.error(error))
  page.on('console', (message) => console.log(message.text()))
  await page.goto(`http://127.0.0.1:${(server.address() as AddressInfo).port}/`)
  const load = `(name) => document.fonts.load('20px "' + name + '"', 'Aя')`
  await page.evaluate(`Promise.all(${JSON.stringify(Object.keys(faces))}.map(${load}))`)

  const run = <Result>(name: string, argument: unknown) =>
    page.evaluate<Result>(
      `import('/main').then((main) => main[${JSON.stringify(name)}](${JSON.stringify(argument)}))`,
    )
  return {
    run,
    /** Draws a shot and returns its layers. */
    layOut: async (shot: object): Promise<Layers> => {
      received = []
      const { layers, ...size } = await run<Omit<Layers, 'layers'> & { layers: Omit<Layer, 'pixels'>[] }>(
        'film',
        shot,
      )
      return { ...size, layers: layers.map((layer, i) => ({ ...layer, pixels: received[i] as Buffer })) }
    },
    close: async () => {
      await browser.close()
      server.close()
    },
  }
}

export type Stage = Awaited<ReturnType<typeof openStage>>

/** The result of `views` in `stage/main.ts`. */
export type Views = { shots: Shot[]; wideShots: Shot[] }
export type Shot = { x: number; y: number; half: number }

type Layer = { kind: 'back' | 'person' | 'front' | 'glare' | 'corners'; depth: number; pixels: Buffer }
export type Layers = { width: number; height: number; layers: Layer[] }
