import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium, type Page } from '@playwright/test'
import { ModuleKind, ScriptTarget, transpileModule } from 'typescript'

const here = import.meta.dirname
const fonts = join(here, '../../node_modules/@expo-google-fonts')
const origin = 'http://stage.invalid'

const faces = {
  'Playfair Display': 'playfair-display/700Bold/PlayfairDisplay_700Bold.ttf',
  'Playfair Italic': 'playfair-display/600SemiBold_Italic/PlayfairDisplay_600SemiBold_Italic.ttf',
  Oswald: 'oswald/600SemiBold/Oswald_600SemiBold.ttf',
  'Oswald Light': 'oswald/300Light/Oswald_300Light.ttf',
  'Marck Script': 'marck-script/400Regular/MarckScript_400Regular.ttf',
  Cinzel: 'cinzel/700Bold/Cinzel_700Bold.ttf',
  'DM Serif Display': 'dm-serif-display/400Regular/DMSerifDisplay_400Regular.ttf',
  Fraunces: 'fraunces/700Bold/Fraunces_700Bold.ttf',
  'Jakarta ExtraBold': 'plus-jakarta-sans/800ExtraBold/PlusJakartaSans_800ExtraBold.ttf',
}
const styles = Object.entries(faces)
  .map(([name, path]) => `@font-face { font-family: '${name}'; src: url('/font/${path}') }`)
  .join('\n')

/** Answers the page's requests from the `stage` folder, whose TypeScript it turns into scripts. */
const answer = (path: string) => {
  if (path === '/') return { contentType: 'text/html', body: `<style>${styles}</style>` }
  if (path.startsWith('/font/')) return { contentType: 'font/ttf', body: readFileSync(join(fonts, path.slice(6))) }
  const source = readFileSync(join(here, 'stage', `${path}.ts`), 'utf8')
  const compilerOptions = { module: ModuleKind.ESNext, target: ScriptTarget.ES2022 }
  return { contentType: 'text/javascript', body: transpileModule(source, { compilerOptions }).outputText }
}

export type Stage = { run: <Result>(name: string, argument: unknown) => Promise<Result>; page: Page; close: () => Promise<void> }

/** A page in which the functions of `stage/main.ts` can be run. */
export const openStage = async (): Promise<Stage> => {
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium',
    args: ['--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--ignore-gpu-blocklist'],
  })
  const page = await browser.newPage()
  page.on('pageerror', (error) => console.error(error))
  page.on('console', (message) => console.log(message.text()))
  await page.route(`${origin}/**`, (route) => route.fulfill(answer(new URL(route.request().url()).pathname)))
  await page.goto(origin)
  await page.evaluate(`Promise.all(${JSON.stringify(Object.keys(faces))}.map((name) => document.fonts.load('20px "' + name + '"', 'Aя')))`)
  return {
    page,
    run: (name, argument) =>
      page.evaluate(`import('/main').then((main) => main[${JSON.stringify(name)}](${JSON.stringify(argument)}))`),
    close: () => browser.close(),
  }
}
