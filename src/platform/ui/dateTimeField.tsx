import DateTimePicker, { DateTimePickerAndroid } from '@react-native-community/datetimepicker'
import { useState } from 'react'
import { Platform, Pressable, StyleSheet, Text } from 'react-native'
import type { DateTimeFieldProps } from './dateTimeField.types'

/** Android has a dialog for the day and another one for the time. */
function askAndroid(value: Date, onChange: DateTimeFieldProps['onChange']) {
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

/** Shows a day and a time; a tap opens the system's picker for both. */
export function DateTimeField({ value, onChange, theme, label, style }: DateTimeFieldProps) {
  const [isOpen, setIsOpen] = useState(false)
  // The iPhone's picker tells every turn of a wheel, so that only a second tap says that the choice is made.
  const open = () => (Platform.OS === 'android' ? askAndroid(value, onChange) : setIsOpen(!isOpen))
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
