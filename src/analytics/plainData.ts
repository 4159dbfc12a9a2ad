/** Longer strings are truncated, because an event can contain a whole HTML page, which would fill up the queue. */
const MAX_STRING_LENGTH = 10_000

/** Converts errors and big integers. `JSON.stringify` would return "{}" for an error, and throw for a big integer. */
function toJsonValue(value: unknown) {
  if (typeof value === 'bigint') return String(value)
  if (typeof value === 'string' && value.length > MAX_STRING_LENGTH)
    return `${value.slice(0, MAX_STRING_LENGTH)}…`
  if (!(value instanceof Error)) return value
  const { name, message, stack, cause } = value
  return { name, message, stack, cause }
}

/** Returns a copy that only contains JSON values. */
export function toPlainRecord(record: object): Record<string, unknown> {
  try {
    return JSON.parse(JSON.stringify(record, (_, value) => toJsonValue(value)))
  } catch {
    // Probably a circular reference: replace every repeated object.
    const seen = new WeakSet()
    const withoutCycles = (_: string, value: unknown) => {
      if (typeof value === 'object' && value !== null) {
        if (seen.has(value)) return '[repeated]'
        seen.add(value)
      }
      return toJsonValue(value)
    }
    try {
      return JSON.parse(JSON.stringify(record, withoutCycles))
    } catch (error) {
      return { unreadable: String(error) }
    }
  }
}
