import { useEffect } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { trackInfo } from '@/analytics/trackInfo'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useKeepAwake } from '@/platform/device/keepAwake'
import { SCREEN_PADDING } from '@/state/appConstants'
import { useTranslation } from '@/texts/useTranslation'
import { ForYouPlaylist } from './ForYouPlaylist'

export function ForYouPage() {
  useKeepAwake()
  useEffect(() => trackInfo('for_you_page-viewed'), [])
  return (
    <Box flex={1} backgroundColor="black">
      <ForYouPlaylist />
      <ForYouHeader />
    </Box>
  )
}

function ForYouHeader() {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  return (
    <Box position="absolute" top={top + SCREEN_PADDING} left={SCREEN_PADDING} pointerEvents="none">
      <Text
        role="heading"
        size={isVariant ? 'h1' : 'xl'}
        weight={isVariant ? 'semibold' : 'bold'}
        textShadowColor="rgba(0, 0, 0, 0.5)"
        textShadowRadius={8}
      >
        {t('ui:for-you')}
      </Text>
    </Box>
  )
}
