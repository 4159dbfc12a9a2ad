import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Divider } from '@/components/Divider'
import { Picture } from '@/components/Picture'
import { Text } from '@/components/Text'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { AVATAR_SIZE, FallbackUserAvatar } from './FallbackUserAvatar'

type UserIdentitySectionProps = {
  displayName?: string
  photoURL?: string | null
  handleLogout: () => void
}

export function UserIdentitySection({ displayName, photoURL, handleLogout }: UserIdentitySectionProps) {
  const { t } = useTranslation()
  return (
    <Box marginHorizontal={SCREEN_PADDING}>
      <Divider />
      <Box flexDirection="row" alignItems="center" gap={12} paddingVertical={12}>
        {photoURL ? <Picture source={photoURL} style={photo} /> : <FallbackUserAvatar />}
        <Box flex={1}>{displayName ? <Text numberOfLines={1}>{displayName}</Text> : null}</Box>
        <Button
          text={t('profile:sign_out')}
          textSize="sm"
          color={colors.dark.grey.normal}
          minHeight={0}
          paddingVertical={6}
          onPress={handleLogout}
        />
      </Box>
    </Box>
  )
}

const photo = { width: AVATAR_SIZE, height: AVATAR_SIZE, borderRadius: AVATAR_SIZE / 2 }
