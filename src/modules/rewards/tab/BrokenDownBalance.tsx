import { Box } from '@/components/Box'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import { Balance, useIsUserInEpisodePricing } from '@/modules/coins'
import { useTranslation } from '@/texts/useTranslation'

/** What the viewer has earned so far. */
export function BrokenDownBalance() {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  return (
    <Box gap={8}>
      <Box flexDirection="row" alignItems="center" gap={8}>
        <QnvCoin scale={1} />
        <Text weight="bold">{t('ui:balance')}</Text>
      </Box>
      <Box flexDirection="row">
        <Half showOnly="coins" label={isInEpisodePricing ? '' : t('ui:coins')} />
        {!isInEpisodePricing && <Half showOnly="bonus" label={t('ui:rewards')} />}
      </Box>
    </Box>
  )
}

const Half = ({ showOnly, label }: { showOnly: 'coins' | 'bonus'; label: string }) => (
  <Box flex={1} alignItems="center">
    <Balance showOnly={showOnly} textProps={{ size: 'xl' }} />
    <Text weight="light">{label}</Text>
  </Box>
)
