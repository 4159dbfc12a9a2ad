import { colors } from '@/components/colors'
import { DateTimeField } from '@/platform/ui/dateTimeField'
import { withFallback } from '@/platform/ui/fonts'
import { FONT_FAMILY } from '@/state/appConstants'

type DateTimePickerProps = {
  /** In ms since the epoch. The default is the current time. */
  value?: number
  /** Called without a date if the picker was dismissed. */
  onChange: (date?: Date) => void
  theme: 'dark' | 'light'
}

const look = {
  dark: { color: colors.dark.text, backgroundColor: colors.dark.backgroundAlt.secondary },
  light: { color: colors.dark.black, backgroundColor: colors.dark.grey.light },
}

export const DateTimePicker = ({ value, onChange, theme }: DateTimePickerProps) => (
  <DateTimeField
    value={new Date(value || Date.now())}
    onChange={onChange}
    theme={theme}
    label="Override time"
    style={{ ...look[theme], fontFamily: withFallback(FONT_FAMILY.Regular) }}
  />
)
