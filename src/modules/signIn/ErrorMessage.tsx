import { useEffect } from 'react'
import { Platform } from 'react-native'
import { announce } from '@/platform/device/screenReader'
import { Icon, SizableText, XStack } from '@/ui-kit'

export function ErrorMessage({ message }: { message: string }) {
  // Browsers announce elements with the role "alert" automatically.
  useEffect(() => {
    if (message && Platform.OS !== 'web') announce(message)
  }, [message])

  if (!message) return null
  return (
    <XStack role="alert" alignItems="center">
      <Icon name="alert-circle" size={18} color="white" style={{ marginRight: 4 }} />
      <SizableText size="$xs" flexShrink={1}>
        {message}
      </SizableText>
    </XStack>
  )
}
