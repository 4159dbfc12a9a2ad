import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'

interface PlaylistItemHeaderProps {
  title: string
  rightTitle?: string
  isOnboardingFlow: boolean
  onBackPress: () => void
}

export function PlaylistItemHeader({
  title,
  rightTitle,
  isOnboardingFlow,
  onBackPress,
}: PlaylistItemHeaderProps) {
  const { t } = useTranslation()
  return (
    <Box flexDirection="row" alignItems="center" paddingHorizontal={10}>
      <PressableOpacity
        hitSlop={30}
        onPress={onBackPress}
        style={{ marginRight: 10 }}
        aria-label={t(isOnboardingFlow ? 'ui:dismiss' : 'ui:back')}
        testID="player-back"
      >
        <Icon name={isOnboardingFlow ? 'close-outline' : 'chevron-back'} size={30} />
      </PressableOpacity>
      <Text flex={1} numberOfLines={1} weight="semibold" selectable={false}>
        {title}
      </Text>
      {rightTitle ? (
        <Text size="sm" marginLeft={10} marginRight={10} fontVariant={['tabular-nums']} selectable={false}>
          {rightTitle}
        </Text>
      ) : null}
    </Box>
  )
}
