import { router } from 'expo-router'
import { useEffect, useState } from 'react'
import { BottomSheet } from '@/components/BottomSheet'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { isDevMenuUnlocked } from '@/modules/devMenuGate'
import { useAppSelector } from '@/state/hooks'
import { setShowManuallyChangedUserIdModal } from '@/state/slices/persistedLocalDataSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'

/** Reminds testers that they have switched to another user. */
export function ManuallySetUserIdWarning() {
  const isEnabled = useAppSelector((state) => state.persistedLocalData.showManuallyChangedUserIdModal)
  const [storedId] = useState(() => store.getState().persistedLocalData.manuallyChangedPreviousUserId)
  const [isVisible, setIsVisible] = useState(false)

  useEffect(() => {
    if (!isEnabled || !isDevMenuUnlocked()) return
    let isOver = false
    void secureStorage.get('manuallyChangedPreviousUserId').then((secureId) => {
      if (!isOver) setIsVisible(Boolean(storedId || secureId))
    })
    return () => {
      isOver = true
      setIsVisible(false)
    }
  }, [isEnabled, storedId])

  if (!isVisible) return null
  return (
    <BottomSheet afterClose={() => setIsVisible(false)}>
      <Box gap={16} paddingTop={32}>
        <Text role="heading" textAlign="center">
          ATTENTION: Currently, the application uses a user who was manually installed through the developer
          menu.
        </Text>
        <Button text="Open Settings" onPress={() => router.push('/dev-menu/developer')} />
        <Button
          text="Close and stop showing the warning"
          color={colors.dark.grey.normal}
          onPress={() => store.dispatch(setShowManuallyChangedUserIdModal(false))}
        />
      </Box>
    </BottomSheet>
  )
}
