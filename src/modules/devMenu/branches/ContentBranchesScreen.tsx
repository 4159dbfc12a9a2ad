import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { useHomeShelves } from '@/modules/discovery'
import { DevScrollView } from '../parts/DevScrollView'
import { SeriesBranches } from './SeriesBranches'
import { useMigrations } from './useMigrations'

/**
 * Lists the series of the home screen. For each one, testers can switch to another content branch, which is another
 * version of the series.
 */
export function ContentBranchesScreen() {
  const { allSeriesDetails } = useHomeShelves()
  const { migrations, migrate } = useMigrations()
  const allSeries = Object.values(allSeriesDetails).sort((a, b) =>
    a.title.toLowerCase().localeCompare(b.title.toLowerCase()),
  )

  return (
    <DevScrollView gap={8}>
      <Box flexDirection="row" gap={12}>
        <Text size="sm">Branch</Text>
        <Text size="sm" flex={1}>
          Series Title
        </Text>
        <Text size="sm">{`${allSeries.length} Series`}</Text>
      </Box>
      {allSeries.map((series) => (
        <SeriesBranches
          key={series.id}
          series={series}
          migration={migrations[series.id]}
          onChoose={(branchId) => void migrate(series.id, branchId)}
        />
      ))}
    </DevScrollView>
  )
}
