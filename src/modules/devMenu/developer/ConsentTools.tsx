import { trackInfo } from '@/analytics/trackInfo'
import { Button } from '@/components/Button'
import { useAppSelector } from '@/state/hooks'
import { setFeatureOneTrustEnabled } from '@/state/slices/devMenuSlice'
import { resetConsent } from '@/state/slices/oneTrustSlice'
import { store } from '@/state/store'
import { DevSwitch } from '../parts/DevSwitch'
import { Row } from '../parts/Row'
import { devMenuOnly } from '../restart/devMenuOnly'

export function ConsentTools() {
  const isServiceWanted = useAppSelector((state) => state.devMenu.featureOneTrustEnabled ?? false)

  function reset() {
    store.dispatch(resetConsent())
    trackInfo('dev-menu_reset_oneTrust_consent')
    devMenuOnly.navigateToRestartScreen()
  }

  function toggleService() {
    store.dispatch(setFeatureOneTrustEnabled(!isServiceWanted))
    store.dispatch(resetConsent())
    devMenuOnly.navigateToRestartScreen()
  }

  return (
    <>
      <Row title="OneTrust Consent">
        <Button text="Reset User Consent" textSize="sm" onPress={reset} />
      </Row>
      <DevSwitch
        title="OneTrust feature flag enabled"
        value={isServiceWanted}
        onToggleSwitch={toggleService}
      />
    </>
  )
}
