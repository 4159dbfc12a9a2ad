/*
 * Checks the two token formats against each other, the dark themes against the light ones, and the
 * themes composed from them. The helpers turn nested trees into flat lists, so that whole sets can
 * be compared and counted. The exact counts make a token that is lost or added by accident fail a
 * test, and they need updating when tokens are deliberately added or removed.
 */
import { darkTheme, lightTheme } from './composedThemes'
import * as sets from './themeTokenIndex'

/** Lists all values of a tree with their paths. */
function flatten(node: unknown, path = ''): [string, unknown][] {
  if (typeof node !== 'object' || node === null) return [[path, node]]
  return Object.entries(node).flatMap(([name, child]) => flatten(child, path ? `${path}.${name}` : name))
}

/**
 * A node with a path key is taken as a token and not searched further, so the entries 5 and 25
 * inside $0 are not counted.
 */
function listTokens(node: unknown): sets.RawToken[] {
  if (typeof node !== 'object' || node === null) return []
  return 'path' in node ? [node as sets.RawToken] : Object.values(node).flatMap(listTokens)
}

const follow = (set: unknown, path: string[]) =>
  path.reduce<unknown>((node, name) => (node as Record<string, unknown>)[name], set)

test.each([
  { name: 'morvelaDark', set: sets.morvelaDark, raw: sets.morvelaDarkRaw, tokens: 116, values: 180 },
  { name: 'morvelaLight', set: sets.morvelaLight, raw: sets.morvelaLightRaw, tokens: 116, values: 180 },
  { name: 'tavlenDark', set: sets.tavlenDark, raw: sets.tavlenDarkRaw, tokens: 89, values: 137 },
  { name: 'tavlenLight', set: sets.tavlenLight, raw: sets.tavlenLightRaw, tokens: 89, values: 137 },
])('has the same values in both formats: $name', ({ name, set, raw, tokens, values }) => {
  const rawTokens = listTokens(raw)

  expect(flatten(set)).toHaveLength(values)
  expect(rawTokens).toHaveLength(tokens)
  for (const { value, path, filePath } of rawTokens) {
    // The path stands on both sides so that a failure shows which token differs.
    expect([path, value, filePath]).toEqual([path, follow(set, path), `raw-tokens/${name}.json`])
  }
})

test.each([
  { dark: sets.morvelaDark, light: sets.morvelaLight, count: 16 },
  { dark: sets.tavlenDark, light: sets.tavlenLight, count: 14 },
])('changes only colours of text, background and border between dark and light', ({ dark, light, count }) => {
  const inLight = new Map(flatten(light))
  // A path that is absent from the light set yields undefined and so counts as different too.
  const different = flatten(dark).filter(([path, value]) => inLight.get(path) !== value)

  expect(different).toHaveLength(count)
  for (const [path] of different) expect(path).toMatch(/^colors\.(text|bg|border)\./)
})

test('includes the original value in each raw token', () => {
  const type = 'boxShadow'
  // The alpha digits 38 are 56 in decimal, and 56 / 255 gives the long fraction expected below.
  // The type and spread of the layer survive only in original.
  const layer = { color: '#00000038', type: 'dropShadow', x: 0, y: 25.6, blur: 57.6, spread: 0 }
  expect(sets.morvelaDarkRaw.elevation.xl).toEqual({
    value: '0px 25.6px 57.6px rgba(0,0,0,0.2196078431372549)',
    type,
    filePath: 'raw-tokens/morvelaDark.json',
    isSource: true,
    original: { value: [layer], type },
    name: 'xl',
    attributes: {},
    path: ['elevation', 'xl'],
  })
  // A partial match: the nested entries also carry a type and source fields, which are not checked
  // here.
  expect(sets.morvelaDarkRaw.spacing.$0).toMatchObject({ 5: { value: 2 }, 25: { value: 1 }, value: 0 })
})

test('adds the experimental colours to the Morvela themes', () => {
  expect([darkTheme.name, lightTheme.name]).toEqual(['Dark Theme', 'Light Theme'])
  // Key order matters here, since the slice takes the last two groups.
  expect(Object.keys(darkTheme.colors).slice(-2)).toEqual(['experimental', 'gradients'])
  expect(Object.keys(darkTheme.colors)).toHaveLength(9)
  expect(darkTheme.breakPointsObject.sm).toBe(393)
  expect(lightTheme.colors.text.chapterSeparator).toBe('#B1B1B6')
  expect(sets.tavlenDark.colors.border.subtler).toBe('#686E81')
  expect(sets.tavlenLight.typography.xs.bold).toEqual({ fontWeight: 700, lineHeight: 20, fontSize: 12 })
})
