import { router } from 'expo-router'
import { Pressable, StyleSheet } from 'react-native'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Divider } from '@/components/Divider'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { QnvCoin } from '@/components/QnvCoin'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import { Balance } from './Balance'

const openWallet = () => router.push('/more/wallet')

/** A card that shows the balance and opens the wallet when it is pressed. */
export function WalletPreview() {
  const { t } = useTranslation()
  return (
    // Pressing the card itself only works by touch or mouse. Keyboards and screen readers use the buttons inside it.
    <Pressable onPress={openWallet} accessible={false} tabIndex={-1} style={styles.card}>
      <PressableOpacity onPress={openWallet} aria-label={t('profile:my_wallet')} style={styles.head}>
        <Text weight="bold" flexShrink={1}>
          {t('profile:my_wallet')}
        </Text>
        <Box flexDirection="row" alignItems="center" gap={4}>
          <Text size="sm">{t('profile:details')}</Text>
          <Icon name="chevron-forward" size={18} />
        </Box>
      </PressableOpacity>
      <Divider />
      <Box flexDirection="row" alignItems="center" gap={8}>
        <QnvCoin scale={1} />
        {/* The balance is a separate button, because it also reacts to a long press. */}
        <Balance containerProps={{ onPress: openWallet, style: styles.balance }} />
      </Box>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  card: { gap: 10, padding: 16, borderWidth: 1, borderRadius: 16, borderColor: colors.dark.grey.normal },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  balance: { flex: 1 },
})
