/** Returned by a reader if the value doesn't have the expected type. */
export const INVALID = Symbol('invalid')

/**
 * Validates a value from outside the app, such as a response or a stored record, without a schema library. Returns the
 * value without its invalid optional parts, or `INVALID`.
 */
export interface Reader<T> {
  (value: unknown): T | typeof INVALID
  /**
   * Never set, only needed for the types: without it, TypeScript would accept a `Reader<string>` as a `Reader<string |
   * undefined>`.
   */
  readonly reads?: (value: T) => void
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const string: Reader<string> = (value) => (typeof value === 'string' ? value : INVALID)
export const nonEmptyString: Reader<string> = (value) => string(value || INVALID)
export const number: Reader<number> = (value) => (Number.isFinite(value) ? (value as number) : INVALID)
/** Accepts a number or a string that contains one, because databases return their largest numbers as strings. */
export const numeric: Reader<number> = (value) =>
  number(typeof value === 'string' && value !== '' ? Number(value) : value)
/** A string that `Date` can parse. */
export const dateString: Reader<string> = (value) =>
  Number.isNaN(Date.parse(String(value))) ? INVALID : string(value)
export const boolean: Reader<boolean> = (value) => (typeof value === 'boolean' ? value : INVALID)
export const anyValue: Reader<unknown> = (value) => value
export const oneOf =
  <const T>(values: readonly T[]): Reader<T> =>
  (value) =>
    values.includes(value as T) ? (value as T) : INVALID

/** Returns the default instead of an invalid or missing value. */
export const withDefault =
  <T, Default>(read: Reader<T>, defaultValue: Default): Reader<T | Default> =>
  (value) => {
    const result = read(value)
    return result === INVALID ? defaultValue : result
  }
export const optional = <T>(read: Reader<T>): Reader<T | undefined> => withDefault(read, undefined)
export const nullable = <T>(read: Reader<T>): Reader<T | null> => withDefault(read, null)

/** Removes invalid members from a list or map. If all members are invalid, the whole list or map is invalid. */
function readMembers<T>(members: [string, unknown][], read: Reader<T>) {
  const valid = members.flatMap(([name, member]): [string, T][] => {
    const result = read(member)
    return result === INVALID ? [] : [[name, result]]
  })
  const isUnchanged =
    valid.length === members.length && valid.every(([, member], i) => member === members[i]?.[1])
  return { valid, isUnchanged, isInvalid: valid.length === 0 && members.length > 0 }
}

export const listOf =
  <T>(read: Reader<T>): Reader<T[]> =>
  (value) => {
    if (!Array.isArray(value)) return INVALID
    const { valid, isUnchanged, isInvalid } = readMembers(Object.entries(value), read)
    if (isInvalid) return INVALID
    return isUnchanged ? value : valid.map(([, member]) => member)
  }

export const mapOf =
  <T>(read: Reader<T>): Reader<Record<string, T>> =>
  (value) => {
    if (!isRecord(value)) return INVALID
    const { valid, isUnchanged, isInvalid } = readMembers(Object.entries(value), read)
    if (isInvalid) return INVALID
    return isUnchanged ? (value as Record<string, T>) : Object.fromEntries(valid)
  }

/** The names of fields that contain an object or an array. */
type Compound<T> = { [K in keyof T]-?: NonNullable<T[K]> extends object ? K : never }[keyof T]
type Fields<T> = { [K in Compound<T>]-?: Reader<T[K]> } & { [K in keyof T]?: Reader<T[K]> }

/**
 * Reads an object. If one of the given fields is invalid, the whole object is invalid. Other fields aren't validated,
 * but they are removed if they contain an object or an array.
 */
export function object<T extends object>(fields: NoInfer<Fields<T>>): Reader<T> {
  const readers = Object.entries(fields) as [string, Reader<unknown>][]
  return (value) => {
    if (!isRecord(value)) return INVALID
    let result = value
    const replace = (name: string, member: unknown) => {
      if (member === value[name]) return
      if (result === value) result = { ...value }
      result[name] = member
    }
    for (const [name, read] of readers) {
      const member = read(value[name])
      if (member === INVALID) return INVALID
      replace(name, member)
    }
    for (const name of Object.keys(value)) {
      const isPlain = typeof value[name] !== 'object' || value[name] === null
      if (!isPlain && !Object.hasOwn(fields, name)) replace(name, undefined)
    }
    return result as T
  }
}
