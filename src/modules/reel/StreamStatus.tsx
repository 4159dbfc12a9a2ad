import { StyleSheet } from 'react-native'
import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import { Loader } from '@/components/Loader'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import type { ClipStatus } from './clip.types'
import { Late } from './Late'

/** Shows that a clip is loading, or that it can't be loaded. */
export function StreamStatus({ status }: { status: ClipStatus }) {
  const { t } = useTranslation()
  switch (status) {
    case 'loading':
      return (
        <Late key="loading" style={StyleSheet.absoluteFill}>
          <Loader isVisible />
        </Late>
      )
    case 'stalled':
      return (
        <Late key="stalled" delayMs={1000} style={StyleSheet.absoluteFill}>
          <Box position="absolute" inset={0} justifyContent="center" alignItems="center">
            <Box padding={12} borderRadius={22} backgroundColor="rgba(0, 0, 0, 0.35)">
              <LoadingSpinner size="small" color="white" />
            </Box>
          </Box>
        </Late>
      )
    case 'failing':
      return (
        <Box
          position="absolute"
          inset={0}
          justifyContent="center"
          alignItems="center"
          padding={32}
          backgroundColor="rgba(0, 0, 0, 0.6)"
        >
          {/* Only a picture: a tap anywhere on the page retries. */}
          <Icon name="refresh" size={40} />
          <Text size="lg" weight="semibold" textAlign="center" marginTop={12}>
            {t('errors:something_went_wrong')}
          </Text>
          <Text textAlign="center" marginTop={4}>
            {t('errors:please_try_again_later')}
          </Text>
        </Box>
      )
    default:
      return null
  }
}
