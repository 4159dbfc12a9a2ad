import { useCallback, useEffect, useState } from 'react'
import { getOrvaneServerUrl } from '@/client/serviceClient'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Divider } from '@/components/Divider'
import { Icon } from '@/components/Icon'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { TextInput } from '@/components/TextInput'
import { appConfigVariables } from '@/state/configuration'
import { localStorage } from '@/state/storage/localStorage'
import { devMenuOnly } from '../restart/devMenuOnly'

/** Read once, because a new URL is only used after a restart. */
const currentUrl = getOrvaneServerUrl()

async function isHealthy() {
  try {
    return Boolean(await (await fetch(currentUrl)).json())
  } catch {
    return false
  }
}

function Health() {
  const [isChecking, setIsChecking] = useState(false)
  const [isAvailable, setIsAvailable] = useState(false)

  const check = useCallback(async () => {
    setIsChecking(true)
    setIsAvailable(await isHealthy())
    setIsChecking(false)
  }, [])
  useEffect(() => void check(), [check])

  const mark = isAvailable ? (
    <Icon name="checkmark" color="limegreen" label="Good" />
  ) : (
    <Icon name="close" color={colors.dark.dangerText} label="Bad" />
  )
  return (
    <Box flexDirection="row" alignItems="center" gap={12}>
      <Text>Health</Text>
      <Box flex={1} alignItems="flex-start">
        {isChecking ? <LoadingSpinner size="small" /> : mark}
      </Box>
      <Button text="Test Server" textSize="sm" onPress={check} />
    </Box>
  )
}

/** Each pull request has its own server. */
const previewUrl = (pullRequest: string) => `https://pr-${pullRequest}.${appConfigVariables.previewServers}`

function switchServer(url: string | undefined) {
  if (url) localStorage.save('orvaneServerUrl', url)
  else localStorage.remove('orvaneServerUrl')
  devMenuOnly.navigateToRestartScreen()
}

export function OrvaneServerUI() {
  const [pullRequest, setPullRequest] = useState('')
  const [url, setUrl] = useState('')
  const newUrl = pullRequest ? previewUrl(pullRequest) : url

  return (
    <Box gap={12}>
      <Text size="sm">{`Current: ${currentUrl}`}</Text>
      <Health />
      <Divider color={colors.dark.white} />
      <TextInput
        autoCapitalize="none"
        placeholder="Github PR number"
        aria-label="Github PR number"
        value={pullRequest}
        onChangeText={setPullRequest}
      />
      <Text textAlign="center">OR</Text>
      <TextInput
        autoCapitalize="none"
        placeholder="Orvane URL (including https://)"
        aria-label="Orvane URL"
        value={url}
        onChangeText={setUrl}
      />
      <Box flexDirection="row" gap={12}>
        <Button text="Update" flex={1} onPress={() => newUrl && switchServer(newUrl)} />
        <Button
          text="Reset"
          flex={1}
          color={colors.dark.background}
          onPress={() => switchServer(undefined)}
        />
      </Box>
    </Box>
  )
}
