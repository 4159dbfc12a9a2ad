import { Redirect } from 'expo-router'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { isRestartPending } from './devMenuOnly'

export function Restart() {
  if (!isRestartPending()) return <Redirect href="/" />
  return (
    <Box flex={1} alignItems="center" justifyContent="center">
      <Text size="xl">Restart the app!</Text>
    </Box>
  )
}
