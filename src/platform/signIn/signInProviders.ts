import { GoogleSignin } from '@react-native-google-signin/google-signin'
import { AppleAuthenticationScope, formatFullName, signInAsync } from 'expo-apple-authentication'
import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto'
import { FirebaseError } from 'firebase/app'
import { GoogleAuthProvider, OAuthProvider } from 'firebase/auth'
import { randomUUID } from '../device/randomUUID'
import {
  CancelledSignIn,
  type ProviderAccount,
  type ProviderSettings,
  type SocialProvider,
} from './signInProviders.types'

/** Error code of the Google Play services for a failed connection. */
const NETWORK_ERROR = '7'

async function askGoogle({ webClientId, iosClientId }: ProviderSettings) {
  GoogleSignin.configure({ webClientId, iosClientId: iosClientId || undefined, offlineAccess: false })
  await GoogleSignin.hasPlayServices({ showPlayServicesUpdateDialog: true })
  // Sign out first. Otherwise Google would use the previous account without asking the viewer.
  await GoogleSignin.signOut()
  const result = await GoogleSignin.signIn()
  if (result.type === 'cancelled') throw new CancelledSignIn()
  return { credential: GoogleAuthProvider.credential(result.data.idToken) }
}

async function askApple() {
  const rawNonce = randomUUID()
  const { identityToken, fullName } = await signInAsync({
    requestedScopes: [AppleAuthenticationScope.FULL_NAME, AppleAuthenticationScope.EMAIL],
    nonce: await digestStringAsync(CryptoDigestAlgorithm.SHA256, rawNonce),
  }).catch((error) => {
    throw error?.code === 'ERR_REQUEST_CANCELED' ? new CancelledSignIn() : error
  })
  return {
    credential: new OAuthProvider('apple.com').credential({ idToken: identityToken ?? undefined, rawNonce }),
    displayName: fullName ? formatFullName(fullName) : undefined,
  }
}

/** Opens the provider's window, where the viewer chooses an account. */
export const chooseAccount = (
  provider: SocialProvider,
  settings: ProviderSettings,
): Promise<ProviderAccount> =>
  provider === 'apple.com'
    ? askApple()
    : askGoogle(settings).catch((error) => {
        if (error?.code !== NETWORK_ERROR) throw error
        throw new FirebaseError('auth/network-request-failed', 'Network request failed')
      })
