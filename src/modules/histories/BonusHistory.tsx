import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { colors } from '@/components/colors'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import type { BonusHistoryEntry } from '@/contract/records/wallet'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { formatDay, formatDayAndTime } from './dates'
import { HistoryList } from './HistoryList'
import { HistoryRow } from './HistoryRow'

/** Lists granted bonus coins, and how many of each grant are left. */
export function BonusHistory() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const request = api.v1.purchase.bonusHistory.useQuery({
    queryKey: queryKeys.wallet.bonusHistory(userId).queryKey,
    queryData: { query: { userId } },
    enabled: userId !== '',
  })
  return (
    <HistoryList
      entries={request.data?.body.bonusHistory}
      request={request}
      emptyText={t('profile:no_rewards_history_yet')}
      emptyIcon="gift-outline"
      getKey={({ id }) => id}
      renderEntry={(transaction) => <BonusTransaction transaction={transaction} />}
    />
  )
}

export function BonusTransaction({ transaction }: { transaction: BonusHistoryEntry }) {
  const { t } = useTranslation()
  const { createdAt, expires, initialBonus, redeemedBonus } = transaction
  const isExpired = Date.parse(expires) < Date.now()
  return (
    <HistoryRow
      icon={<QnvCoin scale={1.5} />}
      right={
        <>
          <Text size="lg" textAlign="right">
            {t('ui:remaining_rewards', { amount: initialBonus - redeemedBonus })}
          </Text>
          <Text
            size="sm"
            textAlign="right"
            color={isExpired ? colors.dark.mutedText : colors.dark.legible.danger}
          >
            {isExpired
              ? t('ui:rewards_expired', { expires: formatDay(expires) })
              : t('ui:rewards_expires', { expires: formatDayAndTime(expires) })}
          </Text>
        </>
      }
    >
      <Text size="lg" weight="bold">
        {t('ui:rewards_amount', { amount: initialBonus })}
      </Text>
      <Text size="sm" color={colors.dark.textAlt.secondary}>
        {formatDayAndTime(createdAt)}
      </Text>
    </HistoryRow>
  )
}
