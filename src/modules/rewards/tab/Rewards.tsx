import { useRef } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { useSidePadding } from '@/components/window'
import type { RewardEntry } from '@/contract/records/rewards'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { BrokenDownBalance } from '@/modules/coins'
import { alert } from '@/platform/ui/dialogs'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { CoinsBackground } from '../art/CoinsBackground'
import { useUpdatesUserCallsConfig } from '../userCall/useUpdatesUserCallsConfig'
import { RadialBackground } from './RadialBackground'
import { RewardItem } from './RewardItem'
import { useRewards } from './useRewards'

const glow = ['#942480', colors.dark.grey.dark] as const

export function Rewards() {
  const { rewards, isLoading, queryKey } = useRewards()
  const { userId } = useUser()
  const sidePadding = useSidePadding()
  const { canItBeApplied, config } = useUpdatesUserCallsConfig()
  /**
   * Rewards that were claimed since the app was last in the foreground. When the viewer returns to the app, it shows a
   * message of thanks for each.
   */
  const claimed = useRef<RewardEntry[]>([])

  function thank({ id, content }: RewardEntry) {
    const [title, body] =
      canItBeApplied && id === 'user-calls'
        ? [config?.afterClaimTitle, config?.afterClaimBody]
        : [content.afterClaimMessageTitle, content.afterClaimMessageBody]
    if (title && body) alert(title, body)
  }
  function refresh() {
    void queryClient.invalidateQueries(queryKeys.wallet.get(userId))
    void queryClient.invalidateQueries({ queryKey })
  }
  useReturnToForeground(() => {
    refresh()
    claimed.current.splice(0).forEach(thank)
  })
  function handleClaim(entry: RewardEntry) {
    claimed.current.push(entry)
    // Refresh immediately, because some tasks are done without leaving the app. For example, browsers ask for the
    // notification permission on the same page.
    refresh()
  }

  return (
    <Box flex={1}>
      <RadialBackground gradientColors={glow} />
      <Header />
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.list, { paddingHorizontal: sidePadding }]}
      >
        {isLoading ? (
          <LoadingSpinner />
        ) : (
          rewards.map((entry) => (
            <RewardItem key={entry.id} entry={entry} onClaimReward={handleClaim}>
              {canItBeApplied && entry.id === 'user-calls' && (
                <Text size="lg" weight="bold">
                  {config?.headline}
                </Text>
              )}
            </RewardItem>
          ))
        )}
      </ScrollView>
    </Box>
  )
}

function Header() {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  return (
    <Box paddingTop={top + 24} paddingHorizontal={useSidePadding()} paddingBottom={SCREEN_PADDING} gap={20}>
      <Box position="absolute" top={top} left={0} right={0} bottom={0} overflow="hidden">
        <CoinsBackground />
      </Box>
      <Text textAlign="center" role="heading" {...(isVariant ? h1 : bold)}>
        {t('rewards:earn_rewards')}
      </Text>
      <BrokenDownBalance
        amountProps={{ size: 'xl' }}
        captionProps={{ weight: 'light' }}
        borderWidth={0}
        borderRadius={16}
        backgroundColor="rgba(23, 23, 23, 0.7)"
      />
    </Box>
  )
}

const h1 = { size: 'h1', weight: 'semibold' } as const
const bold = { size: 'lg', weight: 'bold' } as const

const styles = StyleSheet.create({
  list: { gap: 12, paddingBottom: 24 },
})
