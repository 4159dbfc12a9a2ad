import { useState } from 'react'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Divider } from '@/components/Divider'
import { useAppSelector } from '@/state/hooks'
import { toggleUserCallPromptFastForward } from '@/state/slices/devMenuSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { TimeOverrider } from '../clock/TimeOverrider'
import { Accordion } from '../parts/Accordion'
import { DevScrollView } from '../parts/DevScrollView'
import { DevSwitch } from '../parts/DevSwitch'
import { NumberField } from '../parts/NumberField'
import { Row } from '../parts/Row'
import { ConsentTools } from './ConsentTools'
import { OrvaneServerUI } from './OrvaneServerUI'
import { StoreCountry } from './StoreCountry'
import { TestNotification } from './TestNotification'
import { UserSwitch } from './UserSwitch'

function CountdownSeconds() {
  const [text, setText] = useState(() => String(localStorage.get('countdownDevOverrideSeconds') ?? ''))

  function save(seconds: string) {
    setText(seconds)
    if (seconds) localStorage.save('countdownDevOverrideSeconds', Number(seconds))
    else localStorage.remove('countdownDevOverrideSeconds')
  }

  return (
    <Row title="Countdown Seconds Override">
      <NumberField label="Countdown Seconds Override" value={text} onChange={save} />
    </Row>
  )
}

function UserCallFastForward() {
  const isOn = useAppSelector((state) => state.devMenu.userCallOverrides?.isPromptFastForwardEnabled)
  return (
    <Row title="User Call popup fast-forward (3 min)">
      <Button
        text={isOn ? 'Disable' : 'Enable'}
        textSize="sm"
        onPress={() => store.dispatch(toggleUserCallPromptFastForward())}
      />
    </Row>
  )
}

function VideoMetadata() {
  const [isVisible, setIsVisible] = useState(() => localStorage.get('isVideoDebugVisible') ?? false)
  return (
    <DevSwitch
      title="Video Metadata"
      value={isVisible}
      onToggleSwitch={(isOn) => {
        setIsVisible(isOn)
        localStorage.save('isVideoDebugVisible', isOn)
      }}
    />
  )
}

const Line = () => <Divider color={colors.dark.white} />

export const DevDeveloperScreen = () => (
  <DevScrollView>
    <Accordion title="Orvane Server">
      <OrvaneServerUI />
    </Accordion>
    <TimeOverrider />
    <CountdownSeconds />
    <UserSwitch />
    <Line />
    <StoreCountry />
    <Line />
    <ConsentTools />
    <Line />
    <UserCallFastForward />
    <Line />
    <TestNotification />
    <Line />
    <VideoMetadata />
  </DevScrollView>
)
