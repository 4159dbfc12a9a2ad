import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'

export const AVATAR_SIZE = 36

export const FallbackUserAvatar = () => (
  <Box
    width={AVATAR_SIZE}
    height={AVATAR_SIZE}
    borderRadius={AVATAR_SIZE / 2}
    alignItems="center"
    justifyContent="center"
    backgroundColor={colors.dark.backgroundAlt.secondary}
  >
    <Icon name="person" size={20} color={colors.dark.white} />
  </Box>
)
