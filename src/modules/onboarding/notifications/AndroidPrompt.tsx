import { StyleSheet, View } from 'react-native'
import Svg, { Path } from 'react-native-svg'
import { Trans } from '@/texts/Trans'
import { useTranslation } from '@/texts/useTranslation'
import { PromptArrow } from './PromptArrow'
import { PromptButton, type PromptProps, PromptText, useIsDark } from './prompt'

const looks = {
  dark: { card: '#333035e6', accent: '#8251EC', text: '#fff' },
  light: { card: '#fff', accent: '#6841BD', text: '#1c1b1f' },
}

const Bell = ({ color }: { color: string }) => (
  <Svg width={28} height={28} viewBox="0 0 28 28" fill="none">
    <Path
      d="M14 4 C9.6 4 7 7.3 7 11.5 V17 L4.5 20.5 H23.5 L21 17 V11.5 C21 7.3 18.4 4 14 4 Z"
      stroke={color}
      strokeWidth={2}
      strokeLinejoin="round"
    />
    <Path d="M11 22.5 H17 C17 24.3 15.7 25.5 14 25.5 C12.3 25.5 11 24.3 11 22.5 Z" fill={color} />
  </Svg>
)

export function AndroidPrompt({ onAllow, onDontAllow, showArrow = true }: PromptProps) {
  const { t } = useTranslation()
  const { card, accent, text } = looks[useIsDark() ? 'dark' : 'light']
  const title = { fontSize: 16, lineHeight: 22, color: text }
  const button = { fontSize: 16, weight: 'semibold', color: accent, style: styles.button } as const

  return (
    <View style={[styles.card, { backgroundColor: card }]}>
      <Bell color={accent} />
      <PromptText {...title} textAlign="center">
        <Trans
          i18nKey="notification_prompt_android_title"
          components={{ 0: <PromptText {...title} weight="bold" /> }}
        />
      </PromptText>
      <View style={styles.buttons}>
        <PromptButton {...button} onPress={onAllow}>
          {t('notification_prompt_allow')}
        </PromptButton>
        <PromptButton {...button} onPress={onDontAllow}>
          {t('notification_prompt_dont_allow')}
        </PromptButton>
      </View>
      {showArrow && <PromptArrow style={styles.arrow} />}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    width: '100%',
    alignSelf: 'center',
    maxWidth: 340,
    borderRadius: 32,
    padding: 24,
    gap: 16,
    alignItems: 'center',
  },
  buttons: { width: '100%', gap: 10, marginTop: 8 },
  button: { width: '100%', paddingVertical: 10 },
  arrow: { top: 175, right: -70, transform: [{ rotate: '-90deg' }] },
})
