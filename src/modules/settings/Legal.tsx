import { BoxStack } from '@/components/BoxStack'
import { MenuOption } from '@/components/MenuOption'
import { openOutside } from '@/components/openOutside'
import { showPreferenceCenterUI } from '@/platform/services/consentSdk'
import { appSpecificData } from '@/state/configuration'
import { useAppSelector } from '@/state/hooks'
import { oneTrustIsEnabledSelector } from '@/state/slices/oneTrustSlice'
import { useTranslation } from '@/texts/useTranslation'

const { termsOfServiceUrl, privacyPolicyUrl } = appSpecificData

export function Legal() {
  const { t } = useTranslation()
  const hasConsentService = useAppSelector(oneTrustIsEnabledSelector)
  return (
    <BoxStack space="lg" paddingTop={10}>
      {hasConsentService && (
        <MenuOption
          label={t('onetrust:your_privacy_matters')}
          icon="shield"
          hasRightChevron
          onPress={() => showPreferenceCenterUI()}
        />
      )}
      <MenuOption
        label={t('onetrust:terms_of_service')}
        icon="file-text"
        openRemoteUrl
        onPress={() => openOutside(termsOfServiceUrl)}
      />
      <MenuOption
        label={t('onetrust:privacy_policy')}
        icon="lock"
        openRemoteUrl
        onPress={() => openOutside(privacyPolicyUrl)}
      />
    </BoxStack>
  )
}
