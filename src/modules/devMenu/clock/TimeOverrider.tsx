import { useState } from 'react'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { DateTimePicker } from './DateTimePicker'
import { clearOverriddenTime, now, overrideTimeTo } from './developerClock'

/**
 * If the device time and the app's time differ by less, the time isn't overridden. They are read one after the other,
 * so they can always differ a little.
 */
const TOLERANCE_MS = 3000
const SAVE_DELAY_MS = 350

export function TimeOverrider() {
  const [pickedDate, setPickedDate] = useState(now)
  const [isChanged, setIsChanged] = useState(false)
  const [isSaving, setIsSaving] = useState(false)
  const realTime = new Date()
  const isOverridden = Math.abs(now().getTime() - realTime.getTime()) > TOLERANCE_MS

  function pick(date?: Date) {
    if (!date) return
    setPickedDate(date)
    setIsChanged(true)
  }

  function save() {
    setIsSaving(true)
    setTimeout(() => {
      overrideTimeTo(pickedDate)
      setIsSaving(false)
    }, SAVE_DELAY_MS)
  }

  function clear() {
    clearOverriddenTime()
    setIsChanged(false)
    setPickedDate(new Date())
  }

  return (
    <Box gap={8}>
      <Text>Override time: </Text>
      <Box flexDirection="row" alignItems="center" gap={8}>
        <Box flex={1}>
          <DateTimePicker
            value={pickedDate.getTime()}
            onChange={pick}
            theme={isOverridden ? 'dark' : 'light'}
          />
        </Box>
        {isOverridden && (
          <Button
            text={'\u{1F5D1}\uFE0F'}
            label="Clear override"
            color={colors.dark.grey.normal}
            onPress={clear}
          />
        )}
        <Button text="Save" disabled={isSaving || !isChanged} onPress={save} />
      </Box>
      <Text size="xs" color={colors.dark.textAlt.secondary}>
        {isOverridden
          ? `Real time is: ${realTime.toLocaleDateString()} ${realTime.toLocaleTimeString()}`
          : 'Time is not overridden'}
      </Text>
    </Box>
  )
}
