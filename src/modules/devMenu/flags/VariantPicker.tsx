import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Switch } from '@/components/Switch'
import { Text } from '@/components/Text'
import type { ABTestName, FeatureName, FlagName } from '@/contract/flagDefinitions'
import { disabledVariant } from '@/contract/toggles'
import { useClientVariant } from '@/flags/SafeUnleashProvider'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useSafeFlag } from '@/flags/useSafeFlag'
import { addABTestOverride, deleteABTestOverride, type VariantOverride } from '@/state/slices/devMenuSlice'
import { store } from '@/state/store'
import { devMenuOnly } from '../restart/devMenuOnly'
import { VariantItem } from './VariantItem'

/** Returns a function that overrides the variant, or removes the override if called with undefined. */
function useOverride(name: FlagName) {
  return (data: VariantOverride | undefined) => {
    store.dispatch(
      data ? addABTestOverride({ testKey: name, data }) : deleteABTestOverride({ testKey: name }),
    )
    devMenuOnly.navigateToRestartScreen()
  }
}

interface VariantPickerProps {
  name: FlagName
  /** The variant that the flag service has assigned. */
  original: string
  isOn: boolean
  onToggle: (isOn: boolean) => void
  children?: ReactNode
}

const VariantPicker = ({ name, original, isOn, onToggle, children }: VariantPickerProps) => (
  <Box gap={8}>
    <Box flexDirection="row" alignItems="center" gap={12}>
      <Box flex={1}>
        <Text size="sm">
          {'Test Key: '}
          <Text size="sm" weight="bold">
            {name}
          </Text>
        </Text>
        <Box flexDirection="row" gap={4}>
          <Text size="sm">Original:</Text>
          <Text size="sm" weight="bold" numberOfLines={1} ellipsizeMode="tail" maxWidth="65%">
            {original}
          </Text>
        </Box>
      </Box>
      <Switch
        aria-label={name}
        value={isOn}
        onValueChange={onToggle}
        trackColor={{ false: colors.dark.background, true: colors.dark.accent.secondary }}
      />
    </Box>
    {children}
  </Box>
)

export function ReleasePicker({ name }: { name: FeatureName }) {
  const override = useOverride(name)
  return (
    <VariantPicker
      name={name}
      original={useClientVariant(name).feature_enabled ? 'Enabled' : 'Disabled'}
      isOn={useSafeFlag(name)}
      onToggle={(isOn) => override({ name: '-', enabled: isOn, feature_enabled: isOn })}
    />
  )
}

export function ExperimentPicker({ name }: { name: ABTestName }) {
  const override = useOverride(name)
  const original = useClientVariant(name)
  const { variantName } = useSafeABTest(name)
  const { data } = api.v1.unleash.admin.getVariant.useQuery({
    queryKey: queryKeys.unleash.adminGetVariant(name).queryKey,
    queryData: { params: { flagName: name } },
  })
  const variants = data?.body ?? []
  const isOff = variantName === disabledVariant.name

  function toggle(isOn: boolean) {
    const [first] = variants
    if (!isOn) override(disabledVariant)
    else if (original.enabled) override(undefined)
    else if (first) override({ ...first, enabled: true })
  }

  return (
    <VariantPicker name={name} original={original.name} isOn={!isOff} onToggle={toggle}>
      {variants.map((variant) => (
        <VariantItem
          key={variant.name}
          variant={variant}
          isChosen={variant.name === variantName}
          onChoose={() => override({ ...variant, enabled: true })}
        />
      ))}
      <PressableOpacity
        onPress={() => override(disabledVariant)}
        hitSlop={0}
        aria-label="Disabled"
        style={styles.disabled}
      >
        {isOff && (
          <>
            <Icon name="checkmark-circle" color={colors.dark.accent.gold} />
            <Text weight="bold" selectable={false}>
              Disabled
            </Text>
          </>
        )}
      </PressableOpacity>
    </VariantPicker>
  )
}

const styles = StyleSheet.create({
  disabled: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 },
})
