import { LinearGradient } from 'expo-linear-gradient'
import { useEffect, useMemo, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { isTablet } from '@/client/cachedDeviceInfo'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { HighlightedText } from '@/components/HighlightedText'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { setHasSeenAcquisitionSurvey } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'
import { QuestionScreen } from '../QuestionScreen'
import { SurveyOption } from './SurveyOption'
import { buildSurveyEntries } from './surveyEntries'

interface AcquisitionSurveyProps {
  context: 'onboarding' | 'modal'
  onContinue: (survey: { wasShown: boolean }) => void
}

const background = colors.dark.backgroundAlt.primary
const titleSize = isTablet ? { fontSize: 32, lineHeight: 38.4 } : { fontSize: 24, lineHeight: 28.8 }

/** Asks the viewer once how they heard of the app. If the survey has no options, calls `onContinue` immediately. */
export function AcquisitionSurvey({ context, onContinue }: AcquisitionSurveyProps) {
  const { t } = useTranslation()
  const language = useCurrentLanguage()
  // Keep the options from the first render. If they changed while the viewer taps, the viewer would choose the wrong
  // one.
  const [payload] = useState(useSafeABTest('testUserAcquisitionSurvey').payload)
  const entries = useMemo(() => (payload ? buildSurveyEntries(payload, language) : []), [payload, language])
  const [selected, setSelected] = useState<{ key: string; label: string }>()

  const hasOptions = (payload?.options.length ?? 0) > 0
  const isReported = useRef(false)
  useEffect(() => {
    if (isReported.current) return
    isReported.current = true
    // The player opens this survey as a modal until it is marked as seen. So mark it even if it has no options.
    if (hasOptions || context === 'modal') store.dispatch(setHasSeenAcquisitionSurvey())
    if (hasOptions) trackInfo('user-acquisition_survey-view-shown', { context })
    else onContinue({ wasShown: false })
  }, [hasOptions, context, onContinue])

  if (!hasOptions) return null

  const submit = () => {
    if (!selected) return
    const { key, label } = selected
    trackInfo('user-acquisition_survey-submitted', { selectedOption: label, key, context })
    onContinue({ wasShown: true })
  }
  const skip = () => {
    trackInfo('user-acquisition_survey-skipped', { context })
    onContinue({ wasShown: true })
  }

  return (
    <QuestionScreen extraTopInset={24}>
      <PressableOpacity onPress={skip} style={styles.skip}>
        <Text color={colors.dark.grey.light}>{t('skip')}</Text>
      </PressableOpacity>
      <HighlightedText
        i18nKey="onboarding:acquisition_survey_title"
        weight="extrabold"
        marginVertical={24}
        {...titleSize}
      />
      <ScrollView contentContainerStyle={styles.entries} role="radiogroup">
        {entries.map(({ key, label = t(`onboarding:acquisition_survey_option_${key}` as TextKey) }) => (
          <SurveyOption
            key={key}
            label={label}
            isSelected={key === selected?.key}
            onPress={() => setSelected({ key, label })}
          />
        ))}
      </ScrollView>
      <View style={styles.footer}>
        <LinearGradient colors={[`${background}00`, background]} style={styles.listEnd} />
        <Button
          text={t(context === 'modal' ? 'submit' : 'onboarding:continue')}
          textSize="lg"
          paddingVertical={16}
          disabled={!selected}
          onPress={submit}
        />
      </View>
    </QuestionScreen>
  )
}

const styles = StyleSheet.create({
  skip: { alignSelf: 'flex-end' },
  entries: { gap: 12, paddingBottom: 24 },
  footer: { height: 120, justifyContent: 'flex-end', paddingBottom: 16 },
  listEnd: { position: 'absolute', top: -32, left: 0, right: 0, height: 32, pointerEvents: 'none' },
})
