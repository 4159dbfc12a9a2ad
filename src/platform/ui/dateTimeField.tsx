import DateTimePicker, { DateTimePickerAndroid } from '@react-native-community/datetimepicker'
import { useState } from 'react'
import { Platform, Pressable, StyleSheet, Text } from 'react-native'
import type { DateTimeFieldProps } from './dateTimeField.types'

/** Opens Android's dialog for the date, and then the one for the time. */
function openAndroidDialogs(value: Date, onChange: DateTimeFieldProps['onChange']) {
  const onDismiss = () => onChange()
  DateTimePickerAndroid.open({
    value,
    mode: 'date',
    onDismiss,
    onValueChange: (_, day) =>
      DateTimePickerAndroid.open({
        value: day,
        mode: 'time',
        onDismiss,
        onValueChange: (_, time) => onChange(time),
      }),
  })
}

/** Shows a date and a time. A tap opens the system's picker. */
export function DateTimeField({ value, onChange, theme, label, style }: DateTimeFieldProps) {
  const [isOpen, setIsOpen] = useState(false)
  // The iOS picker reports a new value whenever one of its wheels turns, so it stays open until the field is tapped
  // again.
  const open = () => (Platform.OS === 'android' ? openAndroidDialogs(value, onChange) : setIsOpen(!isOpen))
  return (
    <>
      <Pressable onPress={open} role="button" aria-label={label}>
        <Text style={[styles.field, style]}>{value.toLocaleString()}</Text>
      </Pressable>
      {isOpen && (
        <DateTimePicker
          value={value}
          mode="datetime"
          themeVariant={theme}
          onValueChange={(_, date) => onChange(date)}
        />
      )}
    </>
  )
}

const styles = StyleSheet.create({
  field: { paddingVertical: 12, paddingHorizontal: 12, borderRadius: 8, overflow: 'hidden' },
})
