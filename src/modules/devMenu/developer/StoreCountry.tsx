import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { prompt } from '@/platform/ui/dialogs'
import { useAppSelector } from '@/state/hooks'
import { setStoreCountryOverride } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { Row } from '../parts/Row'

export function StoreCountry() {
  const { storeCountryCode, storeCountryCodeOverride } = useAppSelector((state) => state.persistedLocalData)

  const askForCountry = () =>
    prompt(
      'Enter new store country code',
      'Value can be any string.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Submit', onPress: (code) => store.dispatch(setStoreCountryOverride(code)) },
      ],
      { placeholder: 'start typing' },
    )

  return (
    <>
      <Text size="lg" weight="bold" role="heading">
        Store Country
      </Text>
      <Row title="Store Country Code:">
        <Text>{String(storeCountryCode)}</Text>
      </Row>
      <Row title="Override Store Country Code:">
        <Text>{String(storeCountryCodeOverride)}</Text>
      </Row>
      <Box flexDirection="row" gap={12}>
        <Button text="Override" flex={1} onPress={askForCountry} />
        <Button
          text="Reset"
          flex={1}
          color={colors.dark.grey.normal}
          onPress={() => store.dispatch(setStoreCountryOverride(undefined))}
        />
      </Box>
    </>
  )
}
