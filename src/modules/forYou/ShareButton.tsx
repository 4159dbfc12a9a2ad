import { PressableOpacity } from '@/components/PressableOpacity'
import { ShareArrow } from '@/components/ShareArrow'
import { Text } from '@/components/Text'
import { shareSeries } from '@/modules/series'
import { useTranslation } from '@/texts/useTranslation'

/** `toFixed(1)` alone would round some numbers down instead of up: 1.15 would become "1.1". */
const withOneDecimal = (value: number) => (Math.round(value * 10) / 10).toFixed(1)

/** Shortens a number for the small space under an icon. Rounding doesn't change the unit: 999,999 becomes "1000K". */
export function formatShareCount(n: number) {
  const size = Math.abs(n)
  if (size >= 100_000_000) return `${Math.round(n / 1_000_000)}M`
  if (size >= 1_000_000) return `${withOneDecimal(n / 1_000_000)}M`
  if (size >= 100_000) return `${Math.round(n / 1000)}K`
  if (size >= 10_000) return `${withOneDecimal(n / 1000)}K`
  return n.toLocaleString()
}

interface ShareButtonProps {
  facts: { seriesId: number; slug: string; videoId: number }
  shareCount: number
}

export function ShareButton({ facts, shareCount }: ShareButtonProps) {
  const { t } = useTranslation()
  return (
    <PressableOpacity
      aria-label={t('ui:share')}
      onPress={() => void shareSeries(facts)}
      style={{ alignItems: 'center' }}
    >
      <ShareArrow />
      <Text size="xs" selectable={false}>
        {formatShareCount(shareCount)}
      </Text>
    </PressableOpacity>
  )
}
