import { router } from 'expo-router'
import { Box } from '@/components/Box'
import { BoxStack } from '@/components/BoxStack'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { TwoColorTitle } from '@/components/TwoColorTitle'
import { useTranslation } from '@/texts/useTranslation'

export function SignInToSection() {
  const { t } = useTranslation()
  return (
    <BoxStack
      space="md"
      margin={16}
      padding={16}
      borderWidth={1}
      borderRadius={16}
      borderColor={colors.dark.grey.normal}
    >
      <Box gap={6}>
        <TwoColorTitle />
        <Text size="sm" color={colors.dark.textAlt.secondary}>
          {t('profile:create_account_or_log_in_text')}
        </Text>
      </Box>
      <Button
        text={t('profile:sign_in')}
        onPress={() => router.push({ pathname: '/sign-in', params: { source: 'sign-in-to-section' } })}
      />
    </BoxStack>
  )
}
