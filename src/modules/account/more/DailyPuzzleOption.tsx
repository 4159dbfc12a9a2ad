import { router } from 'expo-router'
import { useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { MenuOption } from '@/components/MenuOption'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { appConfigVariables } from '@/state/configuration'
import { localStorage } from '@/state/storage/localStorage'
import { useTranslation } from '@/texts/useTranslation'
import { isPuzzleNew } from './isPuzzleNew'

export function DailyPuzzleOption() {
  const { t } = useTranslation()
  const { isVariant, payload } = useSafeABTest('testDailyPuzzle')
  // Call `isPuzzleNew` even if the row isn't shown, because the badge's seven days begin with the first visit to this
  // screen.
  const [isNew, setIsNew] = useState(() => isPuzzleNew(Date.now()))
  if (!isVariant) return null

  function openDailyPuzzle() {
    trackInfo('daily_puzzle_open')
    localStorage.save('hasInteractedWithDailyPuzzle', true)
    setIsNew(false)
    router.push({
      pathname: '/web-view-with-header',
      params: {
        url: payload?.url ?? appConfigVariables.pages.dailyPuzzle,
        title: t('more:daily_puzzle.title'),
        darkHeader: 'true',
        useSafeArea: 'true',
      },
    })
  }

  return (
    <MenuOption
      label={t('more:daily_puzzle.title')}
      icon="coffee"
      badge={isNew ? t('more:daily_puzzle.badge') : undefined}
      hasRightChevron
      onPress={openDailyPuzzle}
    />
  )
}
