import type { ReactNode } from 'react'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Icon, type IconProps } from '@/components/Icon'
import { Text } from '@/components/Text'
import type { RewardEntry } from '@/contract/records/rewards'
import { episodeBalanceFromCoins, useIsUserInEpisodePricing } from '@/modules/coins'
import { ICONS } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { QnvCoinStack } from '../art/QnvCoinStack'
import { MarkDownText } from './MarkDownText'
import { useClaimReward } from './useClaimReward'

/** Logos that are not in `ICONS` are names of Simple Line Icons. */
const findIcon = (logo: string): IconProps =>
  Object.hasOwn(ICONS, logo)
    ? ICONS[logo as keyof typeof ICONS]
    : logo
      ? { family: 'SimpleLineIcons', name: logo }
      : { name: 'gift-outline' }

interface RewardItemProps {
  entry: RewardEntry
  onClaimReward: (entry: RewardEntry) => void
  /** Shown instead of the number of coins. */
  children?: ReactNode
}

export function RewardItem({ entry, onClaimReward, children }: RewardItemProps) {
  const { claimed, coins, content, logo } = entry
  const { claim, isBusy } = useClaimReward(entry, onClaimReward)
  return (
    <Box
      flexDirection="row"
      alignItems="center"
      gap={12}
      padding={16}
      borderWidth={1}
      borderRadius={16}
      borderColor={`${colors.dark.grey.light}55`}
      backgroundColor="rgba(255, 255, 255, 0.06)"
    >
      <Box flex={1} gap={8}>
        {children || <Amount coins={coins} />}
        <Box flexDirection="row" gap={8}>
          <Icon {...findIcon(logo)} size={15} style={{ marginTop: 4 }} />
          <MarkDownText weight="light" flexShrink={1} linkStyles={{ color: colors.dark.accent.pink }}>
            {content.headline}
          </MarkDownText>
        </Box>
      </Box>
      <Box maxWidth="50%">
        <Button
          text={claimed ? content.disabledActionName : content.actionName}
          disabled={claimed}
          isLoading={isBusy}
          onPress={claim}
          color={colors.dark.grey.normal}
          borderRadius={23}
          textSize="sm"
          textAlign="center"
          wraps
          minWidth={104}
        />
      </Box>
    </Box>
  )
}

function Amount({ coins }: { coins: number }) {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  return (
    <Box flexDirection="row" alignItems="center" gap={8}>
      <QnvCoinStack scale={1.1} />
      <Text size="lg" weight="bold">
        {isInEpisodePricing
          ? t('ui:episode_count', { count: episodeBalanceFromCoins(coins) })
          : `${coins} ${t('rewards:coins')}`}
      </Text>
    </Box>
  )
}
