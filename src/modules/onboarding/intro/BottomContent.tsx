import { memo } from 'react'
import { isTablet } from '@/client/cachedDeviceInfo'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { HighlightedText } from '@/components/HighlightedText'
import { LogoSvg } from '@/components/LogoSvg'
import { Text } from '@/components/Text'
import { runtimeEnvVariables } from '@/state/configuration'
import { useTranslation } from '@/texts/useTranslation'
import { CONTENT_WIDTH } from '../deviceShape'
import { TermsAndPrivacy } from '../TermsAndPrivacy'

const appName = runtimeEnvVariables.appDisplayName.replace('TV', '')
const titleSize = isTablet ? { fontSize: 24, lineHeight: 28.8 } : { fontSize: 32, lineHeight: 38.4 }

export const BottomContent = memo(function BottomContent({ onContinue }: { onContinue: () => void }) {
  const { t } = useTranslation()
  return (
    <Box width={CONTENT_WIDTH} alignSelf="center" paddingHorizontal={24} alignItems="center">
      <LogoSvg scale={2.5} source="onboarding" />
      <HighlightedText
        i18nKey="onboarding:intro_screen_title"
        values={{ appName }}
        weight="extrabold"
        textAlign="center"
        marginTop={12}
        {...titleSize}
      />
      <Text textAlign="center" marginTop={8}>
        {t('onboarding:intro_screen_subtitle')}
      </Text>
      <Box width="100%" marginTop={24} marginBottom={12}>
        <Button text={t('onboarding:get_started')} textSize="lg" onPress={onContinue} />
      </Box>
      <TermsAndPrivacy />
    </Box>
  )
})
