import { useCallback, useEffect, useState } from 'react'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { Text } from '@/components/Text'
import { type LocalStorageKey, localStorage, localStorageKeysSchema } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { DevScrollView } from '../parts/DevScrollView'

const localKeys = Object.keys(localStorageKeysSchema) as LocalStorageKey[]

const Heading = ({ title }: { title: string }) => (
  <Text weight="bold" role="heading" color={colors.dark.accent.secondary}>
    {title}
  </Text>
)

const Item = ({ name, value }: { name: string; value: unknown }) => (
  <Text size="sm" selectable>
    {`${name}: ${value === undefined ? '–' : value}`}
  </Text>
)

function SecureItems() {
  const [items, setItems] = useState<Awaited<ReturnType<typeof secureStorage.getAllSecureStorageItems>>>()
  const read = useCallback(() => secureStorage.getAllSecureStorageItems().then(setItems), [])
  useEffect(() => void read(), [read])

  async function clear() {
    setItems(undefined)
    await secureStorage.clearAllSecureStorageItems()
    await read()
  }

  if (!items) return <LoadingSpinner />
  return (
    <>
      {items.map(({ key, value }) => (
        <Item key={key} name={key} value={value} />
      ))}
      <Button text="Clear Secure Storage" onPress={clear} />
    </>
  )
}

export const StorageInfo = () => (
  <DevScrollView gap={8}>
    <Heading title="Secure Storage" />
    <SecureItems />
    <Heading title="Local Storage" />
    {localKeys.map((key) => (
      <Item key={key} name={key} value={localStorage.get(key)} />
    ))}
  </DevScrollView>
)
