import { Box, type BoxProps } from '@/components/Box'
import { colors } from '@/components/colors'
import { QnvCoin } from '@/components/QnvCoin'
import { Text, type TextProps } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import { Balance } from './Balance'
import { useIsUserInEpisodePricing } from './episodePricing'

interface Looks {
  amountProps?: TextProps
  captionProps?: TextProps
}

const quiet = { size: 'sm', color: colors.dark.textAlt.secondary } as const

const Column = ({
  showOnly,
  caption,
  amountProps,
  captionProps = quiet,
}: Looks & { showOnly: 'coins' | 'bonus'; caption: string }) => (
  <Box width="50%" alignItems="center">
    <Balance showOnly={showOnly} textProps={amountProps} />
    <Text {...captionProps}>{caption}</Text>
  </Box>
)

/** Shows coins and bonus coins side by side. Other props are passed to the surrounding box. */
export function BrokenDownBalance({ amountProps, captionProps, ...frame }: Looks & BoxProps) {
  const looks = { amountProps, captionProps }
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  return (
    <Box
      gap={12}
      padding={16}
      borderWidth={1}
      borderRadius={10}
      borderColor={colors.dark.grey.normal}
      {...frame}
    >
      <Box flexDirection="row" alignItems="center" gap={8}>
        <QnvCoin scale={1} />
        <Text weight="bold">{t('ui:balance')}</Text>
      </Box>
      <Box flexDirection="row" justifyContent="center">
        <Column {...looks} showOnly="coins" caption={isInEpisodePricing ? '' : t('ui:coins')} />
        {!isInEpisodePricing && <Column {...looks} showOnly="bonus" caption={t('ui:rewards')} />}
      </Box>
    </Box>
  )
}
