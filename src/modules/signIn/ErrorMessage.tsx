import { Icon, SizableText, XStack } from '@/ui-kit'

export function ErrorMessage({ message }: { message: string }) {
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
