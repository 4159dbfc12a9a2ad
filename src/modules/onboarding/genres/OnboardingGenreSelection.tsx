import { router } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { isTablet } from '@/client/cachedDeviceInfo'
import { HighlightedText } from '@/components/HighlightedText'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { askBeforeNextScreen } from '@/modules/notifications'
import { setGenreSelection } from '@/state/slices/onboardingSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { images } from '../pictures'
import { QuestionScreen } from '../QuestionScreen'
import { PhonePill, TabletPill } from './GenrePill'
import { getShownGenres } from './genreOptions'

const Pill = isTablet ? TabletPill : PhonePill

export function OnboardingGenreSelection() {
  const { t } = useTranslation()
  // Keep the flags from the first render. Otherwise genres could move while the viewer taps one.
  const [genres] = useState(useSafeABTest('testOnboardingV2').payload?.genres)
  const [notifications] = useState(useSafeABTest('testOnboardingNotificationsPrompt').payload)
  const hasChosen = useRef(false)

  useEffect(() => trackInfo('genre_selection_screen-loaded'), [])

  const choose = async (genre: string) => {
    if (hasChosen.current) return
    hasChosen.current = true
    trackInfo('genre_selection_screen-option-selected', { genre })
    store.dispatch(setGenreSelection(genre))
    if (!notifications?.showNotificationsScreen) {
      await askBeforeNextScreen('genre-selection')
    }
    router.replace('/onboarding/loading-series')
  }

  return (
    <QuestionScreen>
      <ScrollView contentContainerStyle={styles.content} showsVerticalScrollIndicator={false}>
        <HighlightedText
          i18nKey="onboarding:genre_selection_screen_title"
          size="3xl"
          weight="extrabold"
          textAlign="center"
        />
        <Text textAlign="center" marginTop={8}>
          {t('onboarding:genre_selection_screen_subtitle')}
        </Text>
        <View style={styles.pills}>
          {getShownGenres(genres).map(({ id, name, img }) => (
            <PressableOpacity key={id} testID={id} activeOpacity={0.7} hitSlop={0} onPress={() => choose(id)}>
              <Pill img={images.genres?.[img]} name={name} />
            </PressableOpacity>
          ))}
        </View>
      </ScrollView>
    </QuestionScreen>
  )
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center', paddingVertical: 24 },
  pills: { marginTop: 24, gap: 16 },
})
