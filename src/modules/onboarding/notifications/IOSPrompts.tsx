import { StyleSheet, View } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { PromptArrow } from './PromptArrow'
import { PromptButton, type PromptProps, PromptText, useIsDark } from './prompt'

// Copies of the permission dialogs of iOS, but without the blur behind them: the screen has a single colour, so a blur
// would not be visible.

const glassLooks = {
  dark: {
    card: { backgroundColor: 'rgba(30, 30, 30, 0.6)', borderColor: 'rgba(255, 255, 255, 0.15)' },
    button: 'rgba(255, 255, 255, 0.2)',
    text: '#fff',
    muted: 'rgba(255, 255, 255, 0.7)',
  },
  light: {
    card: { backgroundColor: 'rgba(255, 255, 255, 0.7)', borderColor: 'rgba(255, 255, 255, 0.5)' },
    button: 'rgba(0, 0, 0, 0.1)',
    text: '#000',
    muted: 'rgba(0, 0, 0, 0.7)',
  },
}

export function IOSLiquidGlassPrompt({ onAllow, onDontAllow, showArrow = true }: PromptProps) {
  const { t } = useTranslation()
  const look = glassLooks[useIsDark() ? 'dark' : 'light']
  const button = {
    fontSize: 17,
    lineHeight: 20,
    fontWeight: '500' as const,
    color: look.text,
    style: [glass.button, { backgroundColor: look.button }],
  }

  return (
    <View style={[glass.card, look.card]}>
      <PromptText fontSize={17} lineHeight={22} weight="semibold" color={look.text}>
        {t('notification_prompt_ios_title')}
      </PromptText>
      <PromptText fontSize={14} lineHeight={19} color={look.muted} marginTop={8}>
        {t('notification_prompt_description')}
      </PromptText>
      <View style={glass.buttons}>
        <PromptButton {...button} onPress={onDontAllow}>
          {t('notification_prompt_dont_allow')}
        </PromptButton>
        <PromptButton {...button} onPress={onAllow}>
          {t('notification_prompt_allow')}
        </PromptButton>
      </View>
      {showArrow && <PromptArrow style={glass.arrow} />}
    </View>
  )
}

const standardLooks = {
  dark: {
    card: '#262728',
    border: 'rgba(255, 255, 255, 0.2)',
    text: '#fff',
    muted: 'rgba(255, 255, 255, 0.8)',
  },
  light: { card: '#C5C5C5CC', border: 'rgba(0, 0, 0, 0.2)', text: '#000', muted: 'rgba(0, 0, 0, 0.8)' },
}

export function IOSStandardPrompt({ onAllow, onDontAllow, showArrow = true }: PromptProps) {
  const { t } = useTranslation()
  const look = standardLooks[useIsDark() ? 'dark' : 'light']
  const border = { borderColor: look.border }
  const button = { fontSize: 17, lineHeight: 20, color: '#007AFF' }

  return (
    <View style={[standard.card, { backgroundColor: look.card }]}>
      <View style={standard.texts}>
        <PromptText fontSize={17} lineHeight={22} weight="semibold" color={look.text} textAlign="center">
          {t('notification_prompt_ios_title')}
        </PromptText>
        <PromptText fontSize={14} lineHeight={18} color={look.muted} textAlign="center" marginTop={4}>
          {t('notification_prompt_description')}
        </PromptText>
      </View>
      <View style={[standard.buttons, border]}>
        <PromptButton {...button} style={standard.button} onPress={onDontAllow}>
          {t('notification_prompt_dont_allow')}
        </PromptButton>
        <PromptButton
          {...button}
          weight="semibold"
          style={[standard.button, standard.right, border]}
          onPress={onAllow}
        >
          {t('notification_prompt_allow')}
        </PromptButton>
      </View>
      {showArrow && <PromptArrow style={standard.arrow} />}
    </View>
  )
}

const glass = StyleSheet.create({
  card: { width: '100%', alignSelf: 'center', maxWidth: 310, borderRadius: 34, borderWidth: 1, padding: 20 },
  buttons: { flexDirection: 'row', gap: 10, marginTop: 20 },
  button: { flex: 1, minHeight: 48, borderRadius: 24, justifyContent: 'center', paddingHorizontal: 8 },
  arrow: { bottom: -85, right: 70 },
})

const standard = StyleSheet.create({
  card: { width: '100%', alignSelf: 'center', maxWidth: 270, borderRadius: 14 },
  texts: { padding: 16 },
  buttons: { flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth },
  button: { flex: 1, minHeight: 44, justifyContent: 'center', paddingHorizontal: 4, paddingVertical: 8 },
  right: { borderLeftWidth: StyleSheet.hairlineWidth },
  arrow: { bottom: -80, right: 55 },
})
