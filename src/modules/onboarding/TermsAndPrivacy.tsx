import { openOutside } from '@/components/openOutside'
import { Text } from '@/components/Text'
import { appSpecificDataByFlavour } from '@/state/configuration'
import { isIos } from '@/state/platformFacts'
import { Trans } from '@/texts/Trans'

// Both flavours of the app link to the same legal pages.
const { termsOfServiceUrl, privacyPolicyUrl } = appSpecificDataByFlavour.morvelatv

const small = { fontSize: isIos ? 10.9 : 11, lineHeight: 19 }

const PageLink = ({ url, children }: { url: string; children?: string }) => (
  <Text {...small} role="link" textDecorationLine="underline" onPress={() => openOutside(url)}>
    {children}
  </Text>
)

export const TermsAndPrivacy = () => (
  <Text {...small} width="100%" maxWidth={480} alignSelf="center" textAlign="center">
    <Trans
      i18nKey="authentication:terms_and_privacy"
      components={{ 0: <PageLink url={termsOfServiceUrl} />, 1: <PageLink url={privacyPolicyUrl} /> }}
    />
  </Text>
)
