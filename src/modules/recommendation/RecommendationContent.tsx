import { ScrollView } from 'react-native'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { useIsLandscape } from '@/components/window'
import type { SeriesDetails } from '@/contract/records/series'
import { CoverImage, SummaryContent } from '@/modules/series'
import { useTranslation } from '@/texts/useTranslation'

const MAX_LANDSCAPE_SUMMARY_LENGTH = 380

interface RecommendationContentProps {
  seriesDetails: SeriesDetails | undefined
  isBusy: boolean
}

export function RecommendationContent({ seriesDetails, isBusy }: RecommendationContentProps) {
  const isLandscape = useIsLandscape()
  if (isLandscape && seriesDetails) return <LandscapeDetails {...seriesDetails} />
  return <SummaryContent seriesDetails={seriesDetails} isBusy={isBusy} />
}

function LandscapeDetails({ title, coverUrl, episodesCount, summary }: SeriesDetails) {
  const { t } = useTranslation()
  const text = summary.trimEnd()
  return (
    <Box>
      <Text size="xl" weight="bold" role="heading" marginVertical={10} marginRight={32}>
        {title}
      </Text>
      <Box flexDirection="row" gap={12}>
        <CoverImage source={coverUrl} width={130} height={186} />
        <Box flex={1}>
          <Text weight="semibold">{t('ui:episodes_number', { number: episodesCount })}</Text>
          <ScrollView style={{ maxHeight: 250 }}>
            <Text lineHeight={18}>
              {text.length > MAX_LANDSCAPE_SUMMARY_LENGTH
                ? `${text.slice(0, MAX_LANDSCAPE_SUMMARY_LENGTH)}...`
                : text}
            </Text>
          </ScrollView>
        </Box>
      </Box>
    </Box>
  )
}
