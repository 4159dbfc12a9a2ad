import { router } from 'expo-router'
import { useEffect, useState } from 'react'
import { View } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { Button } from '@/components/Button'
import { HighlightedText } from '@/components/HighlightedText'
import { Text } from '@/components/Text'
import { askBeforeNextScreen } from '@/modules/notifications'
import { useTranslation } from '@/texts/useTranslation'
import { useNextScreen } from '../nextScreen'
import { QuestionScreen } from '../QuestionScreen'
import { AndroidPrompt } from './AndroidPrompt'
import { IOSLiquidGlassPrompt, IOSStandardPrompt } from './IOSPrompts'
import { usePlatformDetection } from './usePlatformDetection'

const prompts = {
  android: AndroidPrompt,
  'liquid-glass': IOSLiquidGlassPrompt,
  standard: IOSStandardPrompt,
}

/**
 * Explains why the viewer should allow notifications. This comes before the system's permission dialog, because the
 * system only asks once.
 */
export function OnboardingNotificationsScreen() {
  const { t } = useTranslation()
  const promptStyle = usePlatformDetection()
  const nextScreen = useNextScreen({ isNotificationsScreenDue: false })
  const [isAnswered, setIsAnswered] = useState(false)
  const Prompt = prompts[promptStyle]

  useEffect(() => trackInfo('onboarding_notifications_screen_shown', { promptStyle }), [promptStyle])

  const allow = async () => {
    setIsAnswered(true)
    trackInfo('onboarding_notifications_allow_tapped', { promptStyle })
    await askBeforeNextScreen('onboarding-notifications')
    router.replace(nextScreen)
  }

  const dontAllow = () => {
    trackInfo('onboarding_notifications_dont_allow_tapped', { promptStyle })
    router.replace(nextScreen)
  }

  return (
    <QuestionScreen extraTopInset={48}>
      <View>
        <Text size="sm">{t('onboarding:notifications_small_header')}</Text>
        <HighlightedText
          i18nKey="onboarding:notifications_main_title"
          size="3xl"
          weight="bold"
          marginTop={4}
        />
      </View>
      {!isAnswered && <Prompt onAllow={allow} onDontAllow={dontAllow} />}
      <View style={{ marginBottom: 32 }}>
        <Button
          text={t('onboarding:get_notified')}
          textSize="lg"
          paddingVertical={16}
          disabled={isAnswered}
          onPress={allow}
        />
      </View>
    </QuestionScreen>
  )
}
