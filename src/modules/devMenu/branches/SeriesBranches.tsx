import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import type { BranchAllocation, DiscoverySeries } from '@/contract/records/series'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { Accordion } from '../parts/Accordion'
import { getChance } from './getChance'
import type { Migration } from './useMigrations'

interface SeriesBranchesProps {
  series: DiscoverySeries
  migration: Migration | undefined
  onChoose: (branchId: number) => void
}

export function SeriesBranches({ series, migration, onChoose }: SeriesBranchesProps) {
  const { title, allocatedBranchId, branchAllocationSet = [] } = series
  const language = useCurrentLanguage()
  const currentId = migration?.branchId ?? allocatedBranchId
  const current = branchAllocationSet.find(({ id }) => id === currentId)

  return (
    <Accordion
      title={`${current?.name ?? ''} ${title}`.trim()}
      titleComponent={
        <Box flexDirection="row" alignItems="center" gap={8}>
          <Box
            maxWidth={100}
            minHeight={24}
            paddingHorizontal={6}
            borderRadius={4}
            backgroundColor={colors.dark.background}
          >
            <Text size="sm" numberOfLines={1} selectable={false}>
              {current?.name}
            </Text>
          </Box>
          <Text flex={1} selectable={false}>
            {title}
          </Text>
        </Box>
      }
    >
      {branchAllocationSet.map((branch) => (
        <Branch
          key={branch.id}
          branch={branch}
          chance={getChance(series, branch.id, language)}
          isCurrent={branch.id === currentId}
          isPending={migration?.status === 'pending'}
          onChoose={() => onChoose(branch.id)}
        />
      ))}
    </Accordion>
  )
}

interface BranchProps {
  branch: BranchAllocation
  chance: number
  isCurrent: boolean
  isPending: boolean
  onChoose: () => void
}

function Branch({ branch, chance, isCurrent, isPending, onChoose }: BranchProps) {
  const { name, isDeprecated, isHorizontalReady, isActive, episodeCount } = branch
  const tickColor = isPending ? colors.dark.mutedText : colors.dark.accent.gold
  return (
    <Box flexDirection="row" alignItems="center" gap={10} minHeight={44}>
      <PressableOpacity role="checkbox" aria-checked={isCurrent} aria-label={name} onPress={onChoose}>
        <Icon
          name={isCurrent ? 'checkbox' : 'square-outline'}
          color={isCurrent ? tickColor : colors.dark.white}
        />
      </PressableOpacity>
      <Text size="sm" flex={1} textDecorationLine={isDeprecated ? 'line-through' : 'none'}>
        {name}
      </Text>
      {isHorizontalReady && <Text size="sm">HR</Text>}
      <Box width={10} height={10} borderRadius={5} backgroundColor={isActive ? 'limegreen' : 'grey'} />
      <Text size="sm">{`${chance}%`}</Text>
      <Text size="sm">{episodeCount}</Text>
    </Box>
  )
}
