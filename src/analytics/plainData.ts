/** In characters: a whole page in an answer that is reported must not weigh down the events beside it. */
const LONGEST_TEXT = 10_000

/** JSON knows neither errors, which become "{}", nor big integers, at which it fails. */
function readable(value: unknown) {
  if (typeof value === 'bigint') return String(value)
  if (typeof value === 'string' && value.length > LONGEST_TEXT) return `${value.slice(0, LONGEST_TEXT)}…`
  if (!(value instanceof Error)) return value
  const { name, message, stack, cause } = value
  return { name, message, stack, cause }
}

/** A copy of what a caller gave, in a form that can always be stored and sent. */
export function toPlainRecord(record: object): Record<string, unknown> {
  try {
    return JSON.parse(JSON.stringify(record, (_, value) => readable(value)))
  } catch {
    // Most likely a cycle: then each object stands where it was met first.
    const seen = new WeakSet()
    const withoutCycles = (_: string, value: unknown) => {
      if (typeof value === 'object' && value !== null) {
        if (seen.has(value)) return '[repeated]'
        seen.add(value)
      }
      return readable(value)
    }
    try {
      return JSON.parse(JSON.stringify(record, withoutCycles))
    } catch (error) {
      return { unreadable: String(error) }
    }
  }
}
