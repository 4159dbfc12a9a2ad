import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import type { VariantPayload } from '@/contract/records/featureFlags'
import { DataTree } from '../parts/DataTree'

function readPayload(payload: NonNullable<VariantPayload['payload']>): unknown {
  if (payload.type !== 'json') return payload
  try {
    return JSON.parse(payload.value)
  } catch {
    return payload.value
  }
}

interface VariantItemProps {
  variant: VariantPayload
  isChosen: boolean
  onChoose: () => void
}

export function VariantItem({ variant: { name, payload }, isChosen, onChoose }: VariantItemProps) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <Box>
      <Box flexDirection="row" alignItems="center" gap={10}>
        <PressableOpacity role="checkbox" aria-checked={isChosen} aria-label={name} onPress={onChoose}>
          <Icon
            name={isChosen ? 'checkbox' : 'square-outline'}
            color={isChosen ? colors.dark.accent.gold : colors.dark.white}
          />
        </PressableOpacity>
        <PressableOpacity
          onPress={() => setIsOpen(!isOpen)}
          hitSlop={0}
          aria-label={`Payload of ${name}`}
          aria-expanded={isOpen}
          style={styles.header}
        >
          <Text flex={1} selectable={false}>
            {name}
          </Text>
          <Icon name="chevron-down" size={20} />
        </PressableOpacity>
      </Box>
      {isOpen && (
        <Box paddingLeft={34} paddingBottom={8}>
          {payload ? <DataTree data={readPayload(payload)} /> : <Text size="sm">No payload</Text>}
        </Box>
      )}
    </Box>
  )
}

const styles = StyleSheet.create({
  header: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: 44 },
})
