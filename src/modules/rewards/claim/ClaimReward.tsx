import { router, useLocalSearchParams } from 'expo-router'
import { StyleSheet } from 'react-native'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { ModalWrapper } from '@/components/ModalWrapper'
import { Picture } from '@/components/Picture'
import { ShadowVerticalBoundary } from '@/components/ShadowVerticalBoundary'
import { Text } from '@/components/Text'
import { useSidePadding } from '@/components/window'
import type { RewardClaimResult } from '@/contract/records/rewards'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'
import { CoinsAndChest } from '../art/CoinsAndChest'
import { useClaim } from './useClaim'

const leave = () => router.replace('/')

/** Claims the reward of a gift link, and shows it. */
export function ClaimReward() {
  const { id } = useLocalSearchParams<{ id?: string }>()
  const result = useClaim(id, leave)
  return (
    <ModalWrapper onClose={leave} paddingHorizontal={0}>
      <ShadowVerticalBoundary />
      {result ? <Gift {...result} /> : <LoadingSpinner />}
    </ModalWrapper>
  )
}

function Gift({ coinsAdded, content }: RewardClaimResult) {
  const { t } = useTranslation()
  const [title, body]: [TextKey, TextKey] =
    coinsAdded === 0
      ? ['rewards:alert_promo_code_not_claimed_title', 'rewards:alert_promo_code_not_claimed_body']
      : ['rewards:gift_claimed_title', 'rewards:gift_claimed_body']
  return (
    <Box flex={1} justifyContent="center" gap={24} paddingHorizontal={useSidePadding()}>
      {content?.graphic ? (
        <Picture source={content.graphic} contentFit="contain" style={styles.graphic} />
      ) : (
        <Box alignItems="center">
          <CoinsAndChest scale={1.2} />
        </Box>
      )}
      <Box gap={8}>
        <Text size="xxl" weight="bold" textAlign="center" role="heading">
          {content?.title || t(title)}
        </Text>
        <Text textAlign="center">{content?.body || t(body)}</Text>
      </Box>
      <Button text={t('ui:ok')} onPress={leave} />
    </Box>
  )
}

const styles = StyleSheet.create({ graphic: { width: '100%', height: 150 } })
