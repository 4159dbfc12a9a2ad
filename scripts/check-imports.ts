// The import rules of the house: layers look downwards only, a feature uses another one through its front
// door, native packages stay in the platform layer, and nothing runs in circles.
import { readdirSync, readFileSync, statSync } from 'node:fs'
import { dirname, join, relative, resolve, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import ts from 'typescript'

const src = fileURLToPath(new URL('../src', import.meta.url))

/** From the top downwards: a layer imports only what stands below it. */
const layers = [
  'app',
  'modules',
  'components',
  'ui-kit',
  'flags',
  'consent',
  'analytics',
  'client',
  'state',
  'texts',
  'contract',
  'platform',
  'assets',
]

/** These draw or animate and behave alike everywhere; all other packages with native code are the platform's. */
const drawingPackages = new Set([
  'expo-blur',
  'expo-image',
  'expo-linear-gradient',
  'expo-router',
  'react-native',
  'react-native-gesture-handler',
  'react-native-reanimated',
  'react-native-safe-area-context',
  'react-native-svg',
  'react-native-toast-message',
  'react-native-worklets',
])

const isNativePackage = (name: string) =>
  !drawingPackages.has(name) &&
  /^(expo(-|$)|react-native-|@react-native-|@sentry\/react-native|@iterable\/)/.test(name)

function sourceFiles(folder: string): string[] {
  return readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = join(folder, entry.name)
    if (entry.isDirectory()) return sourceFiles(path)
    return /\.tsx?$/.test(entry.name) && !/\.test\.tsx?$/.test(entry.name) ? [path] : []
  })
}

const isFile = (path: string) => statSync(path, { throwIfNoEntry: false })?.isFile() ?? false

function resolveInside(from: string, specifier: string): string | undefined {
  const base = specifier.startsWith('@/') ? join(src, specifier.slice(2)) : resolve(dirname(from), specifier)
  const endings = ['', '.ts', '.tsx', '.web.ts', '.web.tsx', `${sep}index.ts`, `${sep}index.tsx`]
  return endings.map((ending) => base + ending).find(isFile)
}

/** Folders of this name hold what no screen needs: an import from outside would put it into the app's bundles. */
const isUnbundled = (name: string) => name.split(sep).includes('unbundled')

interface Import {
  specifier: string
  typeOnly: boolean
}

/** What a file imports and re-exports, at its top or later by a call of `import()`. */
function findImports(source: ts.SourceFile): Import[] {
  const found: Import[] = []
  const add = (specifier: ts.Node | undefined, typeOnly: boolean) => {
    if (specifier && ts.isStringLiteral(specifier)) found.push({ specifier: specifier.text, typeOnly })
  }
  const visit = (node: ts.Node) => {
    if (ts.isImportDeclaration(node)) {
      add(node.moduleSpecifier, node.importClause?.phaseModifier === ts.SyntaxKind.TypeKeyword)
    } else if (ts.isExportDeclaration(node)) {
      add(node.moduleSpecifier, node.isTypeOnly)
    } else if (ts.isCallExpression(node) && node.expression.kind === ts.SyntaxKind.ImportKeyword) {
      add(node.arguments[0], false)
    }
    ts.forEachChild(node, visit)
  }
  visit(source)
  return found
}

const faults: string[] = []
/** Imports that remain at run time; types alone make no circle. */
const graph = new Map<string, string[]>()

for (const file of sourceFiles(src)) {
  const name = relative(src, file)
  const [layer, feature] = name.split(sep) as [string, string]
  const source = ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest)
  const targets: string[] = []
  graph.set(file, targets)

  const [, phoneModule, ending] = /^(.*)\.web(\.tsx?)$/.exec(file) ?? []
  if (phoneModule && !isFile(phoneModule + ending)) {
    faults.push(`${name}: the bundler finds a browser's twin only beside a module with the same ending`)
  }

  for (const { specifier, typeOnly } of findImports(source)) {
    if (!specifier.startsWith('.') && !specifier.startsWith('@/')) {
      const packageName = specifier.split('/', specifier.startsWith('@') ? 2 : 1).join('/')
      if (layer !== 'platform' && !typeOnly && isNativePackage(packageName)) {
        faults.push(`${name}: "${packageName}" has native code and belongs behind a module of platform/`)
      }
      continue
    }
    const target = resolveInside(file, specifier)
    if (!target) continue
    if (!typeOnly) targets.push(target)

    const targetName = relative(src, target)
    const [targetLayer, targetFeature] = targetName.split(sep) as [string, string]
    if (targetLayer !== layer) {
      if (layers.indexOf(targetLayer) < layers.indexOf(layer)) {
        faults.push(`${name}: imports upwards from ${targetName}`)
      }
      if ((layer === 'contract' || layer === 'platform') && targetLayer !== 'assets') {
        faults.push(`${name}: ${layer}/ stands alone, but imports ${targetName}`)
      }
    }
    if (isUnbundled(targetName) && !isUnbundled(name) && !typeOnly) {
      faults.push(`${name}: imports what the app doesn't bundle, ${targetName}`)
    }
    if (targetLayer === 'ui-kit' && layer !== 'ui-kit' && targetName !== join('ui-kit', 'index.ts')) {
      faults.push(`${name}: reaches into the UI kit; import its index`)
    }
    const crossesFeature = targetLayer === 'modules' && (layer !== 'modules' || feature !== targetFeature)
    if (crossesFeature && !/^index\.tsx?$/.test(targetName.split(sep).slice(2).join(sep))) {
      faults.push(`${name}: reaches into the feature ${targetFeature}; import its index`)
    }
  }
}

const finished = new Set<string>()
function findCircle(file: string, trail: string[]) {
  const start = trail.indexOf(file)
  if (start >= 0) {
    const circle = [...trail.slice(start), file].map((path) => relative(src, path))
    faults.push(`circle: ${circle.join(' → ')}`)
    return
  }
  if (finished.has(file)) return
  for (const target of graph.get(file) ?? []) findCircle(target, [...trail, file])
  finished.add(file)
}
for (const file of graph.keys()) findCircle(file, [])

for (const fault of faults) console.error(fault)
process.exit(faults.length > 0 ? 1 : 0)
