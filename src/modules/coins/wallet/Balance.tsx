import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { PressableOpacity, type PressableOpacityProps } from '@/components/PressableOpacity'
import { Text, type TextProps } from '@/components/Text'
import { typography } from '@/components/typography'
import { alert } from '@/platform/ui/dialogs'
import { useTranslation } from '@/texts/useTranslation'
import { episodeBalanceFromCoins, useIsUserInEpisodePricing } from './episodePricing'
import { useCrmBalance } from './useCrmBalance'
import { useWallet } from './useWallet'

interface BalanceProps {
  /** By default, the sum of coins and bonus coins is shown. */
  showOnly?: 'coins' | 'bonus'
  /** Renders only the text, in the style of the surrounding text. It can't be pressed. */
  isTextOnly?: boolean
  textProps?: TextProps
  containerProps?: PressableOpacityProps
}

/** The viewer's balance. A long press shows coins and bonus coins separately. */
export function Balance({ showOnly, isTextOnly = false, textProps, containerProps }: BalanceProps) {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  const { wallet, isError } = useWallet()
  useCrmBalance(wallet?.coinsBalance)

  if (showOnly === 'bonus' && isInEpisodePricing) return null
  if (!wallet && !isError) {
    const spinner = <LoadingSpinner size="small" color={colors.dark.accent.primary} />
    if (isTextOnly) return spinner
    // Reserve the height of the text, so that the layout doesn't jump when the balance has loaded.
    const { lineHeight } = typography[textProps?.size ?? 'lg'].bold
    return (
      <Box height={lineHeight} justifyContent="center">
        {spinner}
      </Box>
    )
  }

  function describe() {
    if (!wallet) return '–'
    const amount = { coins: wallet.coinsBalance, bonus: wallet.bonus, all: wallet.total }[showOnly ?? 'all']
    return isInEpisodePricing
      ? t('ui:episode_count', { count: episodeBalanceFromCoins(amount) })
      : amount.toLocaleString()
  }
  if (isTextOnly) return describe()

  /** Returns the label for screen readers, which includes the unit. */
  function getLabel() {
    if (!wallet || isInEpisodePricing || !showOnly) return `${t('ui:balance')}: ${describe()}`
    return showOnly === 'coins'
      ? t('ui:coins_amount', { amount: wallet.coinsBalance })
      : t('ui:rewards_amount', { amount: wallet.bonus })
  }
  function showFullBalance() {
    if (!wallet) return
    const { coinsBalance, bonus } = wallet
    const lines = [t('ui:coins_amount', { amount: coinsBalance }), t('ui:rewards_amount', { amount: bonus })]
    alert(t('ui:balance'), lines.join('\n'), [{ text: t('ui:ok') }], { isCancelable: true })
  }
  return (
    <PressableOpacity aria-label={getLabel()} onLongPress={showFullBalance} {...containerProps}>
      <Text size="lg" weight="bold" {...textProps}>
        {describe()}
      </Text>
    </PressableOpacity>
  )
}
