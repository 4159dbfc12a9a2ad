import type { CSSProperties } from 'react'
import type { DateTimeFieldProps } from './dateTimeField.types'

/** Formats the local time as the input needs it, for example "2024-01-31T23:59". */
function toFieldValue(date: Date) {
  const local = new Date(date.getTime() - date.getTimezoneOffset() * 60_000)
  return local.toISOString().slice(0, 16)
}

export const DateTimeField = ({ value, onChange, theme, label, style }: DateTimeFieldProps) => (
  <input
    type="datetime-local"
    aria-label={label}
    value={toFieldValue(value)}
    onChange={({ target }) => onChange(target.value ? new Date(target.value) : undefined)}
    style={{ ...field, ...style, colorScheme: theme }}
  />
)

const field: CSSProperties = {
  width: '100%',
  boxSizing: 'border-box',
  padding: 12,
  border: 'none',
  borderRadius: 8,
  fontSize: 14,
}
