import { type Href, router } from 'expo-router'
import { useState } from 'react'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { closeScreen } from '@/components/closeScreen'
import { FullScreenLoader } from '@/components/FullScreenLoader'
import { ModalWrapper } from '@/components/ModalWrapper'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { copyText } from '@/platform/device/clipboard'
import { alert } from '@/platform/ui/dialogs'
import { useUser } from '@/state/hooks'
import { localStorage } from '@/state/storage/localStorage'
import { ButtonV2 } from '@/ui-kit'
import { DevScrollView } from '../parts/DevScrollView'
import { DevSwitch } from '../parts/DevSwitch'
import { showFailure } from '../parts/showFailure'
import { clearRewards, clearUserData } from './clearData'
import { useUserResetWatch } from './useUserResetWatch'

type MenuButtonProps = { label: string; flex?: number; onPress: () => void }

const MenuButton = ({ label, ...props }: MenuButtonProps) => (
  <ButtonV2 paddingHorizontal="$1" {...props}>
    {label}
  </ButtonV2>
)

const Link = ({ href, ...props }: Omit<MenuButtonProps, 'onPress'> & { href: Href }) => (
  <MenuButton {...props} onPress={() => router.push(href)} />
)

async function copyUserId(userId: string) {
  try {
    await copyText(userId)
    alert('User ID copied to clipboard')
  } catch (error) {
    showFailure(error)
  }
}

function DeveloperShelfSwitch() {
  const [isOn, setIsOn] = useState(() => localStorage.get('showDeveloperShelves') ?? false)

  async function toggle(isEnabled: boolean) {
    setIsOn(isEnabled)
    localStorage.save('showDeveloperShelves', isEnabled)
    await queryClient.invalidateQueries({ queryKey: queryKeys.developerShelves._def })
    await queryClient.invalidateQueries({ queryKey: queryKeys.shelves._def })
  }

  return <DevSwitch title="Developer Shelf" value={isOn} onToggleSwitch={toggle} />
}

/**
 * The first screen of the developer menu. It stays mounted while the app signs in another user, because
 * `useUserResetWatch` then shows whether that has succeeded.
 */
export function DevMenu() {
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const [isBusy, setIsBusy] = useState(false)
  useUserResetWatch(() => setIsBusy(false))

  async function run(work: Promise<void>) {
    setIsBusy(true)
    await work.catch(showFailure)
    setIsBusy(false)
  }

  return (
    <>
      <ModalWrapper title="Dev Menu" onClose={closeScreen}>
        <DevScrollView gap={16}>
          <PressableOpacity onPress={() => copyUserId(userId)} aria-label="Copy user ID">
            <Text size="lg" textAlign="center" selectable={false}>
              {userId}
            </Text>
          </PressableOpacity>
          <Link label="Unleash" href="/dev-menu/unleash" />
          <Box gap={8}>
            <Link label="Developer & QA" href="/dev-menu/developer" />
            <Link label="Content Branches / SI Tests" href="/dev-menu/content-branches" />
            <Link label="Store" href="/dev-menu/store-dev" />
            <Link label="Rate-Us Debug" href="/dev-menu/rate-us-debug" />
          </Box>
          <Box flexDirection="row" gap={8}>
            <Link flex={1} label="Storage" href="/dev-menu/storage-info" />
            <Link flex={1} label="Nav History" href="/dev-menu/navigation-history" />
            <Link flex={1} label="Device Info" href="/dev-menu/user-info" />
          </Box>
          <MenuButton label="Clear Rewards" onPress={() => run(clearRewards(userId, language))} />
          <Button text="CLEAR USER DATA" color="crimson" onPress={() => run(clearUserData())} />
          <DeveloperShelfSwitch />
        </DevScrollView>
      </ModalWrapper>
      {isBusy && <FullScreenLoader />}
    </>
  )
}
