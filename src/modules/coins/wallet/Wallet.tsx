import { type Href, router } from 'expo-router'
import { ScrollView, StyleSheet } from 'react-native'
import { Divider } from '@/components/Divider'
import { MenuOption } from '@/components/MenuOption'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'
import { BrokenDownBalance } from './BrokenDownBalance'
import { useIsUserInEpisodePricing } from './episodePricing'

/** Shows the balance, and links to the transaction histories. */
export function Wallet() {
  const { t } = useTranslation()
  const isInEpisodePricing = useIsUserInEpisodePricing()
  const option = (titleKey: TextKey, href: Href) => (
    <MenuOption label={t(titleKey)} size="lg" hasRightChevron onPress={() => router.push(href)} />
  )
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <BrokenDownBalance />
      <Divider />
      {option('profile:transaction_history', '/more/transaction-history')}
      {!isInEpisodePricing && option('profile:rewards_history', '/more/bonus-history')}
      {option('profile:episodes_unlocked', '/more/episodes-unlocked')}
      {option('profile:series_on_auto_unlock', '/more/series-auto-unlock')}
    </ScrollView>
  )
}

const styles = StyleSheet.create({ content: { gap: 20 } })
