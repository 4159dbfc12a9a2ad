export interface DateTimeFieldProps {
  value: Date
  /** Without a date the picker was dismissed. */
  onChange: (date?: Date) => void
  theme: 'dark' | 'light'
  label: string
  style: { color: string; backgroundColor: string; fontFamily?: string }
}
