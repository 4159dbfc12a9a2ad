import { useLocalSearchParams } from 'expo-router'
import { useEffect, useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { FullScreenLoader } from '@/components/FullScreenLoader'
import { useModalFocus } from '@/components/useModalFocus'
import { lockPortrait } from '@/platform/device/orientation'
import { SignInContainer } from './SignInContainer'
import { TVBgGradient } from './TVBgGradient'
import { useLeaveSignIn } from './useLeaveSignIn'
import { useSignInFlows } from './useSignInFlows'

export function SignIn() {
  const { source } = useLocalSearchParams<{ source?: string }>()
  const { close, closeAfterSignUp } = useLeaveSignIn(source)
  const flows = useSignInFlows({ onLoggedIn: close, onSignedUp: closeAfterSignUp })
  const frame = useRef<View>(null)
  useModalFocus(frame, { isActive: true, onEscape: close })

  useEffect(() => {
    lockPortrait().catch(() => {})
  }, [])
  useEffect(() => trackInfo('sign-in_viewed', { source }), [source])

  return (
    <View ref={frame} role="dialog" aria-modal style={styles.fill}>
      <TVBgGradient>
        <SignInContainer
          topLevelErrorMessage={flows.errorMessage}
          onSocialLogin={flows.handleSocialLogin}
          onEmailLogin={flows.handleEmailLogin}
          onForgetPassword={flows.handleForgetPassword}
          onClearPassword={flows.clearErrorMessage}
          onClose={close}
        />
        {flows.isBusy && <FullScreenLoader />}
      </TVBgGradient>
    </View>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
