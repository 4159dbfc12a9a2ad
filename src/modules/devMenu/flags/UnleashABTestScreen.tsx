import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Divider } from '@/components/Divider'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { TextInput } from '@/components/TextInput'
import { useDebouncedEffect } from '@/components/useDebouncedEffect'
import type { ABTestName } from '@/contract/flagDefinitions'
import { useFlagGroups } from '@/flags/SafeUnleashProvider'
import { useAppSelector } from '@/state/hooks'
import {
  clearABTestOverride,
  setDevMenuIsForcedUniversalControl,
  toggleFavoriteABTestFlagKey,
} from '@/state/slices/devMenuSlice'
import { store } from '@/state/store'
import { Accordion } from '../parts/Accordion'
import { DevScrollView } from '../parts/DevScrollView'
import { DevSwitch } from '../parts/DevSwitch'
import { Row } from '../parts/Row'
import { devMenuOnly } from '../restart/devMenuOnly'
import { convertToFriendlyFlagName, listFlags } from './flagLists'
import { UnleashContext } from './UnleashContext'
import { ExperimentPicker, ReleasePicker } from './VariantPicker'

const FILTER_DELAY_MS = 150

const Line = () => <Divider color={colors.dark.white} />

const Assignment = ({ title, isControl }: { title: string; isControl: boolean }) => (
  <Row title={title}>
    {isControl ? (
      <Icon name="checkmark-circle" color={colors.dark.accent.primary} label="Yes" />
    ) : (
      <Icon name="close" color={colors.dark.dangerText} label="No" />
    )}
  </Row>
)

function FilterInput({ onFilter }: { onFilter: (text: string) => void }) {
  const [text, setText] = useState('')
  useDebouncedEffect(() => void onFilter(text), [text], FILTER_DELAY_MS)
  return (
    <TextInput
      autoCapitalize="none"
      autoCorrect={false}
      placeholder="Type to filter..."
      aria-label="Filter"
      value={text}
      onChangeText={setText}
      style={{ borderColor: colors.dark.grey.light }}
    />
  )
}

function ABTestPanel({ name, isFavorite }: { name: ABTestName; isFavorite: boolean }) {
  const title = convertToFriendlyFlagName(name)
  return (
    <Box>
      {/* Placed on top of the accordion's header, because screen readers don't find a button inside another one. */}
      <PressableOpacity
        onPress={() => store.dispatch(toggleFavoriteABTestFlagKey(name))}
        role="checkbox"
        aria-checked={isFavorite}
        aria-label={`Favorite: ${title}`}
        style={styles.star}
      >
        <Icon name={isFavorite ? 'star' : 'star-outline'} size={20} color={colors.dark.accent.gold} />
      </PressableOpacity>
      <Accordion
        title={title}
        titleComponent={
          <Text paddingLeft={36} selectable={false}>
            {title}
          </Text>
        }
      >
        <ExperimentPicker name={name} />
      </Accordion>
    </Box>
  )
}

/** Lets testers override the assigned variants on this device. */
export function UnleashABTestScreen() {
  const { favoriteABTestFlagKeys = [], isForcedUniversalControl = false } = useAppSelector(
    (state) => state.devMenu,
  )
  const isAssignedToControl = useFlagGroups()?.isUniversalControl ?? false
  const [filter, setFilter] = useState('')
  const { data } = api.v1.unleash.admin.getFlags.useQuery({
    queryKey: queryKeys.unleash.adminGetFlags().queryKey,
    queryData: { query: { includeReleaseFalgs: true } },
  })
  const names = data?.body.map(({ name }) => name) ?? []
  const { abTests, features } = listFlags({ names, favorites: favoriteABTestFlagKeys, filter })

  function resetOverrides() {
    store.dispatch(clearABTestOverride())
    devMenuOnly.navigateToRestartScreen()
  }

  function forceControl(isForced: boolean) {
    store.dispatch(setDevMenuIsForcedUniversalControl(isForced))
    devMenuOnly.navigateToRestartScreen()
  }

  return (
    <DevScrollView gap={8}>
      <Button text="Reset All Overrides" color={colors.dark.grey.normal} onPress={resetOverrides} />
      <Line />
      <DevSwitch
        title="Forced Universal Control"
        value={isForcedUniversalControl}
        onToggleSwitch={forceControl}
      />
      <Assignment title="Original Universal Control Assignment" isControl={isAssignedToControl} />
      <Line />
      <Assignment
        title="Final Universal Control Assignment"
        isControl={isAssignedToControl || isForcedUniversalControl}
      />
      <Line />
      <Text size="xl" weight="bold" role="heading">
        Tests and Flags
      </Text>
      <FilterInput onFilter={setFilter} />
      <Text role="heading">AB Tests</Text>
      {abTests.map((name) => (
        <ABTestPanel key={name} name={name} isFavorite={favoriteABTestFlagKeys.includes(name)} />
      ))}
      {abTests.length === 0 && <Nothing text="No ABTests found" />}
      <Line />
      <Text role="heading">Feature Flags</Text>
      {features.map((name) => (
        <Accordion key={name} title={convertToFriendlyFlagName(name)}>
          <ReleasePicker name={name} />
        </Accordion>
      ))}
      {features.length === 0 && <Nothing text="No flags found" />}
      <Line />
      <UnleashContext />
    </DevScrollView>
  )
}

const styles = StyleSheet.create({ star: { position: 'absolute', left: 12, top: 12, zIndex: 1 } })

const Nothing = ({ text }: { text: string }) => (
  <Text size="sm" textAlign="center">
    {text}
  </Text>
)
