import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { colors } from '@/components/colors'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import type { PurchaseHistoryEntry } from '@/contract/records/wallet'
import { episodeBalanceFromCoins, useIsUserInEpisodePricing } from '@/modules/coins'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { formatNumericDate } from './dates'
import { HistoryList } from './HistoryList'
import { HistoryRow } from './HistoryRow'

/** Lists purchased coins, and coins that were transferred from another account. */
export function TransactionHistory() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const request = api.v1.purchase.purchaseHistory.useQuery({
    queryKey: queryKeys.wallet.purchaseHistory(userId).queryKey,
    queryData: { query: { userId } },
    enabled: userId !== '',
  })
  return (
    <HistoryList
      entries={request.data?.body.purchaseHistory}
      request={request}
      emptyText={t('profile:no_transaction_history_yet')}
      emptyIcon="receipt-outline"
      getKey={({ storeTransactionId }) => storeTransactionId}
      renderEntry={(transaction) => <CoinsTransaction transaction={transaction} />}
    />
  )
}

function CoinsTransaction({ transaction }: { transaction: PurchaseHistoryEntry }) {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  const { coins, purchaseDate, priceString, metadata } = transaction
  return (
    <HistoryRow
      icon={<QnvCoin scale={1.5} />}
      right={<Text size="lg">{priceString || (metadata?.transferFromUserId && t('common:transfer'))}</Text>}
    >
      <Text size="lg" weight="bold">
        {isInEpisodePricing
          ? t('ui:episode_count', { count: episodeBalanceFromCoins(coins) })
          : t('ui:coins_amount', { amount: coins })}
      </Text>
      <Text size="sm" color={colors.dark.textAlt.secondary}>
        {formatNumericDate(purchaseDate)}
      </Text>
    </HistoryRow>
  )
}
