import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import { Balance } from './Balance'

const style = { weight: 'semibold', color: colors.dark.grey.light } as const

export function FullBalanceText() {
  const { t } = useTranslation()
  return (
    <Box flexDirection="row">
      <Text {...style}>{`${t('ui:balance')} • `}</Text>
      <Text {...style}>
        <Balance isTextOnly />
      </Text>
    </Box>
  )
}
