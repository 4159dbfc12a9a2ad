import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import { Balance } from './Balance'
import { useIsUserInEpisodePricing } from './episodePricing'

interface ColumnProps {
  showOnly: 'coins' | 'bonus'
  caption: string
}

const Column = ({ showOnly, caption }: ColumnProps) => (
  <Box width="50%" alignItems="center">
    <Balance showOnly={showOnly} />
    <Text size="sm" color={colors.dark.textAlt.secondary}>
      {caption}
    </Text>
  </Box>
)

/** Coins and rewards side by side. */
export function BrokenDownBalance() {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  return (
    <Box gap={12} padding={16} borderWidth={1} borderRadius={10} borderColor={colors.dark.grey.normal}>
      <Box flexDirection="row" alignItems="center" gap={8}>
        <QnvCoin scale={1} />
        <Text weight="bold">{t('ui:balance')}</Text>
      </Box>
      <Box flexDirection="row" justifyContent="center">
        <Column showOnly="coins" caption={isInEpisodePricing ? '' : t('ui:coins')} />
        {!isInEpisodePricing && <Column showOnly="bonus" caption={t('ui:rewards')} />}
      </Box>
    </Box>
  )
}
