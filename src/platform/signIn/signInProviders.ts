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

/** How Google's services on an Android say that there is no line. */
const NO_LINE = '7'

async function askGoogle({ webClientId, iosClientId }: ProviderSettings) {
  GoogleSignin.configure({ webClientId, iosClientId: iosClientId || undefined, offlineAccess: false })
  await GoogleSignin.hasPlayServices({ showPlayServicesUpdateDialog: true })
  // Otherwise the account of the last time is taken without a question.
  await GoogleSignin.signOut()
  const answer = await GoogleSignin.signIn()
  if (answer.type === 'cancelled') throw new CancelledSignIn()
  return { credential: GoogleAuthProvider.credential(answer.data.idToken) }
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

/** Lets the viewer choose an account of the provider. */
export const askProvider = (
  provider: SocialProvider,
  settings: ProviderSettings,
): Promise<ProviderAccount> =>
  provider === 'apple.com'
    ? askApple()
    : askGoogle(settings).catch((error) => {
        if (error?.code !== NO_LINE) throw error
        throw new FirebaseError('auth/network-request-failed', 'Network request failed')
      })
