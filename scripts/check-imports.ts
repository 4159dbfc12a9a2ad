// Checks the import rules of `src/`. For example, a folder only imports from folders below it in the list `layers`, and
// there are no circular imports.
import { readdirSync, readFileSync, statSync } from 'node:fs'
import { dirname, join, relative, resolve, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import ts from 'typescript'

const src = fileURLToPath(new URL('../src', import.meta.url))

/** Folders of `src/`, from the highest layer to the lowest. */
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

/** Packages with native code that behave the same on phones and in browsers, so every layer may import them. */
const crossPlatformPackages = new Set([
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

/**
 * Matches `expo` itself and names such as `expo-camera`, but not a name that merely starts with
 * the same letters, such as `exponent`. The set is checked first, because most of its names match
 * the pattern too.
 */
const isNativePackage = (name: string) =>
  !crossPlatformPackages.has(name) &&
  /^(expo(-|$)|react-native-|@react-native-|@sentry\/react-native|@iterable\/)/.test(name)

/**
 * Leaves out test files, so none of the rules apply to them.
 */
function sourceFiles(folder: string): string[] {
  return readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = join(folder, entry.name)
    if (entry.isDirectory()) return sourceFiles(path)
    return /\.tsx?$/.test(entry.name) && !/\.test\.tsx?$/.test(entry.name) ? [path] : []
  })
}

/**
 * Returns false for folders and missing paths, so `resolveInSrc` goes on to the next ending.
 */
const isFile = (path: string) => statSync(path, { throwIfNoEntry: false })?.isFile() ?? false

/**
 * Tries the endings in order, and the first existing file wins. `@/client` becomes `src/client`;
 * if that is a folder, the search goes on until `index.ts` inside it. The empty ending finds
 * specifiers that already name a file, such as images. Returns undefined if nothing fits.
 */
function resolveInSrc(from: string, specifier: string): string | undefined {
  const base = specifier.startsWith('@/') ? join(src, specifier.slice(2)) : resolve(dirname(from), specifier)
  const endings = ['', '.ts', '.tsx', '.web.ts', '.web.tsx', `${sep}index.ts`, `${sep}index.tsx`]
  return endings.map((ending) => base + ending).find(isFile)
}

/** Folders named `unbundled` contain code that only other apps use. It must stay out of this app's bundles. */
const isUnbundled = (name: string) => name.split(sep).includes('unbundled')

interface Import {
  specifier: string
  typeOnly: boolean
}

/** Lists imports, re-exports and calls of `import()`. */
function findImports(source: ts.SourceFile): Import[] {
  const found: Import[] = []
  // Skips exports without a source and calls of `import()` with a computed path, because their
  // target can't be read from the code.
  const add = (specifier: ts.Node | undefined, typeOnly: boolean) => {
    if (specifier && ts.isStringLiteral(specifier)) found.push({ specifier: specifier.text, typeOnly })
  }
  const visit = (node: ts.Node) => {
    if (ts.isImportDeclaration(node)) {
      // Only `import type …` counts as a type import. `import { type A }` counts as a normal one,
      // because the keyword belongs to the single name and not to the whole clause.
      add(node.moduleSpecifier, node.importClause?.phaseModifier === ts.SyntaxKind.TypeKeyword)
    } else if (ts.isExportDeclaration(node)) {
      add(node.moduleSpecifier, node.isTypeOnly)
    } else if (ts.isCallExpression(node) && node.expression.kind === ts.SyntaxKind.ImportKeyword) {
      add(node.arguments[0], false)
    }
    // Visits the whole tree and not just the top level, because `import()` can be inside a
    // function.
    ts.forEachChild(node, visit)
  }
  visit(source)
  return found
}

/**
 * Collects all errors, so that one run shows every violation.
 */
const errors: string[] = []
/** For each file, the files that it imports. Type imports are left out, because they don't exist at run time. */
const importsByFile = new Map<string, string[]>()

for (const file of sourceFiles(src)) {
  const name = relative(src, file)
  // For `modules/coins/index.ts`, the layer is `modules` and the feature is `coins`.
  const [layer, feature] = name.split(sep) as [string, string]
  const source = ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest)
  const targets: string[] = []
  // Stores the array while it is still empty; the loop below fills the same array.
  importsByFile.set(file, targets)

  const [, modulePath, ending] = /^(.*)\.web(\.tsx?)$/.exec(file) ?? []
  // `storage.web.ts` needs `storage.ts` beside it, and `storage.web.tsx` needs `storage.tsx`.
  if (modulePath && !isFile(modulePath + ending)) {
    errors.push(`${name}: needs a module without ".web" beside it, also ending in ${ending}`)
  }

  for (const { specifier, typeOnly } of findImports(source)) {
    if (!specifier.startsWith('.') && !specifier.startsWith('@/')) {
      // Cuts off paths inside a package: `expo-router/head` becomes `expo-router`, and a scoped
      // name keeps its first two parts.
      const packageName = specifier.split('/', specifier.startsWith('@') ? 2 : 1).join('/')
      if (layer !== 'platform' && !typeOnly && isNativePackage(packageName)) {
        errors.push(`${name}: "${packageName}" has native code, so only platform/ may import it`)
      }
      continue
    }
    const target = resolveInSrc(file, specifier)
    if (!target) continue
    // Type imports only stay out of the search for circles. Most rules below still apply to them.
    if (!typeOnly) targets.push(target)

    const targetName = relative(src, target)
    const [targetLayer, targetFeature] = targetName.split(sep) as [string, string]
    if (targetLayer !== layer) {
      // A smaller index is a higher layer: `client` is 7 and `state` is 8, so `state` must not
      // import `client`. A target outside the listed folders has index -1, so no listed layer may
      // import it.
      if (layers.indexOf(targetLayer) < layers.indexOf(layer)) {
        errors.push(`${name}: imports ${targetName}, which is in a higher layer`)
      }
      // The order alone would let `contract` import `platform`, so this needs a rule of its own.
      if ((layer === 'contract' || layer === 'platform') && targetLayer !== 'assets') {
        errors.push(`${name}: imports ${targetName}, but ${layer}/ must not import other layers`)
      }
    }
    if (isUnbundled(targetName) && !isUnbundled(name) && !typeOnly) {
      errors.push(`${name}: imports ${targetName}, which must stay out of the app's bundles`)
    }
    if (targetLayer === 'ui-kit' && layer !== 'ui-kit' && targetName !== join('ui-kit', 'index.ts')) {
      errors.push(`${name}: imports ${targetName}; use the index of ui-kit/ instead`)
    }
    const crossesFeature = targetLayer === 'modules' && (layer !== 'modules' || feature !== targetFeature)
    // Removes `modules` and the feature from the path, so only the index directly in the feature's
    // folder passes. `modules/coins/parts/index.ts` leaves `parts/index.ts` and is an error.
    if (crossesFeature && !/^index\.tsx?$/.test(targetName.split(sep).slice(2).join(sep))) {
      errors.push(`${name}: imports ${targetName}; use the index of modules/${targetFeature}/ instead`)
    }
  }
}

const checked = new Set<string>()
/**
 * Searches depth first. `importers` is the path that led to this file, so a file that is already
 * in it closes a circle: with the path a, b, c, reaching b again reports b → c → b.
 */
function findCircularImports(file: string, importers: string[]) {
  const start = importers.indexOf(file)
  if (start >= 0) {
    const circle = [...importers.slice(start), file].map((path) => relative(src, path))
    errors.push(`circular import: ${circle.join(' → ')}`)
    return
  }
  // A file is marked only after everything it imports has been searched, so its imports are
  // followed just once, however many files import it.
  if (checked.has(file)) return
  // Targets that aren't scanned themselves, such as images, have no entry in the map and end the
  // search here.
  for (const target of importsByFile.get(file) ?? []) findCircularImports(target, [...importers, file])
  checked.add(file)
}
for (const file of importsByFile.keys()) findCircularImports(file, [])

for (const error of errors) console.error(error)
// The exit code 1 makes a calling script or CI job fail.
process.exit(errors.length > 0 ? 1 : 0)
