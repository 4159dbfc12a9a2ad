import { router } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { languageOptions } from '@/contract/languages'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useSafeFlag } from '@/flags/useSafeFlag'
import { useTranslation } from '@/texts/useTranslation'
import { saveLanguage } from './saveLanguage'

export function Language() {
  const { t } = useTranslation()
  const current = useCurrentLanguage()
  const [chosen, setChosen] = useState(current)
  const hasLatinAmericanSpanish = useSafeFlag('featureSpanishFromLatinAmerica')
  const { isVariant: hasNewSpacing } = useSafeABTest('testUpdateFontsAndSpacing')

  const options = hasLatinAmericanSpanish
    ? languageOptions.map((option) =>
        option.language === 'es' ? { ...option, label: 'Español (España)' } : option,
      )
    : languageOptions.filter(({ language }) => language !== 'es-419')

  function save() {
    saveLanguage({ from: current, to: chosen })
    router.dismissTo('/more')
  }

  return (
    <View style={styles.screen}>
      <ScrollView
        role="radiogroup"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.options, { gap: hasNewSpacing ? 24 : 32 }]}
      >
        {options.map(({ language, label }) => {
          const isChosen = language === chosen
          return (
            <PressableOpacity
              key={language}
              role="radio"
              aria-checked={isChosen}
              disabled={isChosen}
              onPress={() => setChosen(language)}
              style={styles.option}
            >
              <Text selectable={false}>{label}</Text>
              <Icon
                name={isChosen ? 'radio-button-on' : 'radio-button-off'}
                size={32}
                color={isChosen ? colors.dark.accent.pink : colors.dark.white}
              />
            </PressableOpacity>
          )
        })}
      </ScrollView>
      <Button text={t('save')} disabled={chosen === current} onPress={save} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, gap: 16 },
  options: { paddingVertical: 8 },
  option: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
})
