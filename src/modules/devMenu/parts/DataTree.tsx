import { useState } from 'react'
import { ScrollView } from 'react-native'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { MASK } from '@/state/storage/secureStorage'

/** Values of fields with these names are masked. */
const secretNames = /idToken|password/i

const isBranch = (value: unknown): value is object => typeof value === 'object' && value !== null

const describe = (value: unknown) => (typeof value === 'string' ? JSON.stringify(value) : String(value))

/** Shows an object as a tree. Only renders expanded fields, so the object can be large. */
export function DataTree({ data }: { data: unknown }) {
  return (
    <ScrollView horizontal>
      <Members of={data} />
    </ScrollView>
  )
}

function Members({ of: value }: { of: unknown }) {
  if (!isBranch(value)) return <Text size="xs">{describe(value)}</Text>
  const members = Object.entries(value)
  if (members.length === 0) return <Text size="xs">{Array.isArray(value) ? '[]' : '{}'}</Text>
  return (
    <Box>
      {members.map(([name, member]) => (
        <Member key={name} name={name} value={secretNames.test(name) && member ? MASK : member} />
      ))}
    </Box>
  )
}

function Member({ name, value }: { name: string; value: unknown }) {
  const [isOpen, setIsOpen] = useState(false)
  if (!isBranch(value)) {
    return (
      <Text size="xs" paddingVertical={4} selectable>
        <Text size="xs" color={colors.dark.accent.gold}>{`${name}: `}</Text>
        {describe(value)}
      </Text>
    )
  }
  return (
    <Box>
      <PressableOpacity
        onPress={() => setIsOpen(!isOpen)}
        hitSlop={0}
        aria-label={name}
        aria-expanded={isOpen}
      >
        <Text size="xs" paddingVertical={4} color={colors.dark.accent.gold} selectable={false}>
          {`${isOpen ? '▾' : '▸'} ${name} ${Array.isArray(value) ? `[${value.length}]` : '{}'}`}
        </Text>
      </PressableOpacity>
      {isOpen && (
        <Box paddingLeft={16}>
          <Members of={value} />
        </Box>
      )}
    </Box>
  )
}
