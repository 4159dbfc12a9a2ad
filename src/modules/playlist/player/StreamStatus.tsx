import { StyleSheet } from 'react-native'
import { Box } from '@/components/Box'
import { Icon } from '@/components/Icon'
import { Loader } from '@/components/Loader'
import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'
import { Late } from './Late'

export function StreamStatus({ isLoading, isFailing }: { isLoading: boolean; isFailing: boolean }) {
  const { t } = useTranslation()
  if (isFailing) {
    return (
      <Box
        position="absolute"
        inset={0}
        justifyContent="center"
        alignItems="center"
        padding={32}
        backgroundColor="rgba(0, 0, 0, 0.6)"
      >
        {/* A tap anywhere tries again. */}
        <Icon name="refresh" size={40} />
        <Text size="lg" weight="semibold" textAlign="center" marginTop={12}>
          {t('errors:something_went_wrong')}
        </Text>
        <Text textAlign="center" marginTop={4}>
          {t('errors:please_try_again_later')}
        </Text>
      </Box>
    )
  }
  if (!isLoading) return null
  return (
    <Late style={StyleSheet.absoluteFill}>
      <Loader isVisible />
    </Late>
  )
}
