/*
 * Converts each look into two parallel trees with the same group and token names: plain values for
 * use in code, and raw tokens in the design tool's format. One recursive walk, mapTokens, finds
 * the leaves and turns shadows into strings. The callback passed to it decides what each leaf
 * becomes, so both formats share the same values. The exports are built once, when the module
 * loads.
 */
import { looks, type ShadowLayer } from './looks'

/** A token in the output format of the design tool, with its source file. */
export interface RawToken<Value = unknown> {
  value: Value
  type: string
  filePath: string
  isSource: true
  /** The value in the design file, where a shadow is a list of layers. */
  original: { value: unknown; type: string }
  name: string
  attributes: Record<string, never>
  /**
   * Keys from the root of the set down to this token, such as elevation, then xl; name repeats the
   * last one.
   */
  path: string[]
}

type Style = Record<'fontWeight' | 'lineHeight' | 'fontSize', number>

/** The tokens as plain values. Each list of shadow layers becomes one string. */
export type ThemeTokenSet<Look> = Look extends ShadowLayer[]
  ? string
  : Look extends Style | string | number
    ? Look
    : { readonly [Name in keyof Look]: ThemeTokenSet<Look[Name]> }

/**
 * The branches must agree with the leaf checks in mapTokens, because its untyped result is cast to
 * this type.
 */
export type RawThemeTokenSet<Look> = Look extends ShadowLayer[]
  ? RawToken<string>
  : Look extends Style | string | number
    ? RawToken<Look>
    : { readonly [Name in keyof Look]: RawThemeTokenSet<Look[Name]> }

/**
 * Keyed by top-level group. A group without an entry, such as spacing, uses its own name as the
 * type.
 */
const types: Record<string, string> = {
  colors: 'color',
  fontWeight: 'fontWeights',
  breakpoints: 'other',
  elevation: 'boxShadow',
}

/**
 * Renders the first layer only, and an empty list gives an empty string. The colour is read as
 * #RRGGBBAA, two hex digits at a time: in #00000038 the last pair is 56, and 56 / 255 gives an
 * alpha of about 0.22.
 */
function toText([layer]: ShadowLayer[]) {
  if (!layer) return ''
  const [red, green, blue, alpha = 0] = [1, 3, 5, 7].map((start) =>
    Number.parseInt(layer.color.slice(start, start + 2), 16),
  )
  return `${layer.x}px ${layer.y}px ${layer.blur}px rgba(${red},${green},${blue},${alpha / 255})`
}

type Make = (value: unknown, original: unknown, path: string[]) => unknown

function mapTokens(node: unknown, make: Make, path: string[] = []): unknown {
  // Arrays must be caught before the object check, or the walk would descend into the layers.
  if (Array.isArray(node)) return make(toText(node), node, path)
  // An object with a fontSize is a whole text style and stays one leaf.
  if (typeof node !== 'object' || node === null || 'fontSize' in node) return make(node, node, path)
  return Object.fromEntries(
    Object.entries(node).map(([name, child]) => [name, mapTokens(child, make, [...path, name])]),
  )
}

/**
 * Text styles come through as the same objects that looks holds, not copies, so changing one
 * changes both.
 */
const toValues = <Look>(look: Look) => mapTokens(look, (value) => value) as ThemeTokenSet<Look>

function toRawTokens<Look>(look: Look, file: string) {
  const source = { filePath: `raw-tokens/${file}.json`, isSource: true }
  const describeToken: Make = (value, original, path) => {
    const [group = ''] = path
    const type = types[group] ?? group
    // The design file has the spacings `$0.5` and `$0.25` inside `$0`, under the keys 5 and 25.
    const inside = path.at(-1) === '$0' && {
      5: { value: 2, type, ...source },
      25: { value: 1, type, ...source },
    }
    // Spread first so the token's own fields win. For any other key, inside is false and spreads
    // nothing.
    return {
      ...inside,
      value,
      type,
      ...source,
      original: { ...inside, value: original, type },
      name: path.at(-1),
      attributes: {},
      path,
    }
  }
  return mapTokens(look, describeToken) as RawThemeTokenSet<Look>
}

export const morvelaDark = toValues(looks.morvelaDark)
export const morvelaDarkRaw = toRawTokens(looks.morvelaDark, 'morvelaDark')
export const morvelaLight = toValues(looks.morvelaLight)
export const morvelaLightRaw = toRawTokens(looks.morvelaLight, 'morvelaLight')
export const tavlenDark = toValues(looks.tavlenDark)
export const tavlenDarkRaw = toRawTokens(looks.tavlenDark, 'tavlenDark')
export const tavlenLight = toValues(looks.tavlenLight)
export const tavlenLightRaw = toRawTokens(looks.tavlenLight, 'tavlenLight')
