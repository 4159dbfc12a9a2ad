import { Box } from '@/components/Box'
import { LogoSvg } from '@/components/LogoSvg'
import { Text } from '@/components/Text'
import { TwoColorTitle } from '@/components/TwoColorTitle'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'
import type { SignInView } from './useAuthSectionsViewStack'

const texts: Record<SignInView, { title: TextKey; subtitle: TextKey }> = {
  choice: { title: 'profile:sign_in_to_v2', subtitle: 'profile:create_account_or_log_in_text' },
  login: { title: 'profile:enter_your_email', subtitle: 'profile:create_account_or_log_in_text' },
  forget: { title: 'profile:reset_password', subtitle: 'profile:forgot_message' },
  forget_completed: { title: 'profile:check_your_email', subtitle: 'profile:password_reset_link' },
}

interface TwoColorHeaderProps {
  view: SignInView
  hasLogo: boolean
  /** The address to which the password reset was sent. */
  email: string
}

export function TwoColorHeader({ view, hasLogo, email }: TwoColorHeaderProps) {
  const { t } = useTranslation()
  const { title, subtitle } = texts[view]
  return (
    <Box width="100%" marginBottom={24} gap={8}>
      {hasLogo && view === 'choice' && <LogoSvg scale={1.7} source="sign-in" />}
      <TwoColorTitle translationKey={title} fontSize="3xl" />
      <Text>{t(subtitle, { email })}</Text>
    </Box>
  )
}
