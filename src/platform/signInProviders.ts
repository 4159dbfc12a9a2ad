import { GoogleSignin } from '@react-native-google-signin/google-signin'
import { AppleAuthenticationScope, signInAsync } from 'expo-apple-authentication'
import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto'
import { type AuthCredential, GoogleAuthProvider, OAuthProvider } from 'firebase/auth'
import { randomUUID } from './randomUUID'
import { CancelledSignIn, type ProviderSettings, type SocialProvider } from './signInProviders.types'

async function askGoogle({ webClientId, iosClientId }: ProviderSettings) {
  GoogleSignin.configure({ webClientId, iosClientId: iosClientId || undefined, offlineAccess: false })
  await GoogleSignin.hasPlayServices({ showPlayServicesUpdateDialog: true })
  // Otherwise the account of the last time is taken without a question.
  await GoogleSignin.signOut()
  const answer = await GoogleSignin.signIn()
  if (answer.type === 'cancelled') throw new CancelledSignIn()
  return GoogleAuthProvider.credential(answer.data.idToken)
}

async function askApple() {
  const rawNonce = randomUUID()
  const { identityToken } = await signInAsync({
    requestedScopes: [AppleAuthenticationScope.FULL_NAME, AppleAuthenticationScope.EMAIL],
    nonce: await digestStringAsync(CryptoDigestAlgorithm.SHA256, rawNonce),
  }).catch((error) => {
    throw error?.code === 'ERR_REQUEST_CANCELED' ? new CancelledSignIn() : error
  })
  return new OAuthProvider('apple.com').credential({ idToken: identityToken ?? undefined, rawNonce })
}

/** Lets the viewer choose an account of the provider; the credential proves it. */
export const askProvider = (provider: SocialProvider, settings: ProviderSettings): Promise<AuthCredential> =>
  provider === 'apple.com' ? askApple() : askGoogle(settings)
