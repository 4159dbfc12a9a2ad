import type { SocialProvider } from '@/platform/signIn/signInProviders.types'
import { ButtonV2 } from '@/ui-kit'

interface SocialButtonProps {
  title: string
  provider: SocialProvider
  onPress: (provider: SocialProvider) => void
}

export const SocialButton = ({ title, provider, onPress }: SocialButtonProps) => (
  <ButtonV2
    type="$contrast"
    iconName={provider === 'google.com' ? 'Google' : 'AppleBlack'}
    onPress={() => onPress(provider)}
  >
    {title}
  </ButtonV2>
)
