/** Says that a value is none of the kind that was expected. */
export const wrong = Symbol('wrong')

/**
 * A cheap check of what comes from outside: answers, and what the device has stored. It gives the value, without
 * those of its parts that are wrong and can be spared.
 */
export interface Reader<T> {
  (value: unknown): T | typeof wrong
  /** Never there. Keeps the compiler from taking a reader of texts for one of optional texts. */
  readonly reads?: (value: T) => void
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const text: Reader<string> = (value) => (typeof value === 'string' ? value : wrong)
/** For identifiers and tokens, which are never empty. */
export const filled: Reader<string> = (value) => text(value || wrong)
export const number: Reader<number> = (value) => (Number.isFinite(value) ? (value as number) : wrong)
/** Also one that comes as text, as databases give their largest numbers. */
export const numeric: Reader<number> = (value) =>
  number(typeof value === 'string' && value !== '' ? Number(value) : value)
/** As text that a date can be made of. */
export const time: Reader<string> = (value) => (Number.isNaN(Date.parse(String(value))) ? wrong : text(value))
export const truth: Reader<boolean> = (value) => (typeof value === 'boolean' ? value : wrong)
/** For what nobody looks into. */
export const anything: Reader<unknown> = (value) => value
export const oneOf =
  <const T>(values: readonly T[]): Reader<T> =>
  (value) =>
    values.includes(value as T) ? (value as T) : wrong

/** Takes the other value in place of a wrong or missing one. */
export const or =
  <T, Other>(read: Reader<T>, other: Other): Reader<T | Other> =>
  (value) => {
    const known = read(value)
    return known === wrong ? other : known
  }
export const optional = <T>(read: Reader<T>): Reader<T | undefined> => or(read, undefined)
export const nullable = <T>(read: Reader<T>): Reader<T | null> => or(read, null)

/** Reads each member; without wrong ones, unless nothing would be left. The same value when all are right. */
function readMembers<T>(members: [string, unknown][], read: Reader<T>) {
  const right = members.flatMap(([name, member]): [string, T][] => {
    const known = read(member)
    return known === wrong ? [] : [[name, known]]
  })
  const isSame = right.length === members.length && right.every(([, known], i) => known === members[i]?.[1])
  return { right, isSame, isWrong: right.length === 0 && members.length > 0 }
}

export const listOf =
  <T>(read: Reader<T>): Reader<T[]> =>
  (value) => {
    if (!Array.isArray(value)) return wrong
    const { right, isSame, isWrong } = readMembers(Object.entries(value), read)
    if (isWrong) return wrong
    return isSame ? value : right.map(([, member]) => member)
  }

export const mapOf =
  <T>(read: Reader<T>): Reader<Record<string, T>> =>
  (value) => {
    if (!isRecord(value)) return wrong
    const { right, isSame, isWrong } = readMembers(Object.entries(value), read)
    if (isWrong) return wrong
    return isSame ? (value as Record<string, T>) : Object.fromEntries(right)
  }

/** The names of fields that hold more than a plain value. */
type Compound<T> = { [K in keyof T]-?: NonNullable<T[K]> extends object ? K : never }[keyof T]
type Fields<T> = { [K in Compound<T>]-?: Reader<T[K]> } & { [K in keyof T]?: Reader<T[K]> }

/**
 * A record whose named fields are right. Those that aren't named hold plain values, which harm nobody when they
 * are missing; a list or a record in their place is left out.
 */
export function record<T extends object>(fields: NoInfer<Fields<T>>): Reader<T> {
  const named = Object.entries(fields) as [string, Reader<unknown>][]
  return (value) => {
    if (!isRecord(value)) return wrong
    let known = value
    const replace = (name: string, member: unknown) => {
      if (member === value[name]) return
      if (known === value) known = { ...value }
      known[name] = member
    }
    for (const [name, read] of named) {
      const member = read(value[name])
      if (member === wrong) return wrong
      replace(name, member)
    }
    for (const name of Object.keys(value)) {
      const isPlain = typeof value[name] !== 'object' || value[name] === null
      if (!isPlain && !Object.hasOwn(fields, name)) replace(name, undefined)
    }
    return known as T
  }
}
