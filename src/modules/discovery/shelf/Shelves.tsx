import { useLocalSearchParams } from 'expo-router'
import { fifteenMinutes } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { Box } from '@/components/Box'
import { closeScreen } from '@/components/closeScreen'
import { ErrorState } from '@/components/ErrorState'
import { Icon } from '@/components/Icon'
import { LoadingSpinnerFullScreen } from '@/components/LoadingSpinner'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { CoverGrid } from '@/modules/series'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'

/** Shows all series of one shelf. The route contains the shelf's slug. */
export function Shelves() {
  const { slug = '' } = useLocalSearchParams<{ slug?: string }>()
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const { data, isFetchedAfterMount, isFetching, refetch } = api.v4.discovery.shelf.useQuery({
    queryKey: queryKeys.shelf.all({ userId, language, slug }).queryKey,
    queryData: { query: { slug, language } },
    staleTime: fifteenMinutes,
    enabled: userId !== '',
  })

  return (
    <Box flex={1}>
      <BackRow title={data?.body.title ?? ''} />
      {data ? (
        <CoverGrid series={data.body.data} source="shelves" rowGap={10} endSpace={26} />
      ) : !isFetchedAfterMount ? (
        <LoadingSpinnerFullScreen />
      ) : (
        <ErrorState
          message="There was a problem loading this shelf"
          isRetrying={isFetching}
          onRetry={() => void refetch()}
        />
      )}
    </Box>
  )
}

/**
 * The whole row is a back button. The title is rendered on top of the button and not inside it, so that screen readers
 * still announce it as a heading.
 */
function BackRow({ title }: { title: string }) {
  const { t } = useTranslation()
  return (
    <Box marginBottom={16} justifyContent="center">
      <PressableOpacity
        testID="shelf-back"
        hitSlop={25}
        onPress={closeScreen}
        aria-label={t('back')}
        style={{ alignItems: 'flex-start' }}
      >
        <Icon name="arrow-back" size={26} />
      </PressableOpacity>
      {title !== '' && (
        <Box position="absolute" left={36} right={36} pointerEvents="none">
          <Text
            role="heading"
            size="lg"
            weight="bold"
            textAlign="center"
            numberOfLines={1}
            selectable={false}
          >
            {title}
          </Text>
        </Box>
      )}
    </Box>
  )
}
