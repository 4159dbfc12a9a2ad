import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { useUnleashClient } from '@/flags/SafeUnleashProvider'
import { UNLEASH_EDGE_URL } from '@/flags/unleashClient'

/** Shows the properties that are sent to the flag service. */
export function UnleashContext() {
  const { userId, properties = {} } = useUnleashClient()?.getContext() ?? {}
  return (
    <>
      <Text role="heading">Unleash Context</Text>
      <Box padding={12} gap={4} borderRadius={8} backgroundColor={colors.dark.backgroundAlt.secondary}>
        <Text size="sm">{`userId : ${userId}`}</Text>
        {Object.entries(properties).map(([name, value]) => (
          <Text key={name} size="sm">
            {`${name}: `}
            <Text size="sm" weight="bold">
              {value}
            </Text>
          </Text>
        ))}
        <Text size="sm">{`Proxy: ${UNLEASH_EDGE_URL}`}</Text>
      </Box>
    </>
  )
}
