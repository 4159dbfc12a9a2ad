export interface DateTimeFieldProps {
  value: Date
  /** Called without a date if the viewer has dismissed the picker. */
  onChange: (date?: Date) => void
  theme: 'dark' | 'light'
  label: string
  style: { color: string; backgroundColor: string; fontFamily?: string }
}
