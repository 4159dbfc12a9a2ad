import type { TextStyle, ViewStyle } from 'react-native'
import { qnvThemeConfig } from './config'
import type { ThemeKey } from './themes'
import type { TokenSet } from './tokens'

type Shorthands = typeof qnvThemeConfig.shorthands

/** Style values can be names of tokens or theme keys, such as "$4" or "$textBody". */
type WithTokens<Style> = { [Name in keyof Style]?: Style[Name] | `$${string}` }

type WithShorthands<Style> = WithTokens<Style> & {
  [Short in keyof Shorthands as Shorthands[Short] extends keyof Style ? Short : never]?:
    | Style[Shorthands[Short] & keyof Style]
    | `$${string}`
}

export type KitViewStyle = WithShorthands<ViewStyle>
export type KitTextStyle = WithShorthands<TextStyle>

export type KitColor = `$${keyof TokenSet['color'] | ThemeKey}` | (string & {})

const { tokens, theme, shorthands } = qnvThemeConfig

const find = <Value>(values: Readonly<Record<string, Value>>, name: string) =>
  Object.hasOwn(values, name) ? values[name] : undefined

/** Resolves a token or theme key. Other strings are returned as they are. */
export function resolveColor(name: KitColor) {
  const key = name.startsWith('$') ? name.slice(1) : ''
  return find(tokens.color, key) ?? find(theme, key) ?? name
}

function resolveValue(property: string, value: unknown) {
  if (typeof value !== 'string' || !value.startsWith('$')) return value
  if (/color$/i.test(property)) return resolveColor(value)
  return find<number>(/Radius$/.test(property) ? tokens.radius : tokens.space, value)
}

/** Resolves shorthands and tokens to a React Native style. */
export function resolveStyle(style: KitViewStyle): ViewStyle
export function resolveStyle(style: KitTextStyle): TextStyle
export function resolveStyle(style: KitViewStyle | KitTextStyle) {
  return Object.fromEntries(
    Object.entries(style).map(([name, value]) => {
      const property = find(shorthands, name) ?? name
      return [property, resolveValue(property, value)]
    }),
  )
}
