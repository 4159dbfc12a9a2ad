import { useFocusEffect } from 'expo-router'
import { useCallback } from 'react'
import { BackHandler, KeyboardAvoidingView, Platform, ScrollView, StyleSheet } from 'react-native'
import Animated from 'react-native-reanimated'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { isTablet } from '@/client/cachedDeviceInfo'
import { useValueAsRef } from '@/components/useValueAsRef'
import { useIsLandscape } from '@/components/window'
import { TermsAndPrivacy } from '@/modules/onboarding'
import type { SocialProvider } from '@/platform/signIn/signInProviders.types'
import { isIos } from '@/state/platformFacts'
import { useTranslation } from '@/texts/useTranslation'
import { ButtonV2, IconButton, YStack } from '@/ui-kit'
import { ErrorMessage } from './ErrorMessage'
import { ForgetView } from './ForgetView'
import { LoginView } from './LoginView'
import { SocialButton } from './SocialButton'
import { TwoColorHeader } from './TwoColorHeader'
import { type SignInView, useAuthSectionsViewStack } from './useAuthSectionsViewStack'
import { useSignIn } from './useSignIn'

interface SignInContainerProps {
  topLevelErrorMessage: string
  onSocialLogin: (provider: SocialProvider) => void
  onEmailLogin: (email: string, password: string) => void
  /** Resolves to an error message, or to undefined on success. */
  onForgetPassword: (email: string) => Promise<string | undefined>
  onClearPassword: () => void
  onClose: () => void
}

const iconColor = '#D7D7DD'

export function SignInContainer({
  topLevelErrorMessage,
  onSocialLogin,
  onEmailLogin,
  onForgetPassword,
  onClearPassword,
  onClose,
}: SignInContainerProps) {
  const { t } = useTranslation()
  const insets = useSafeAreaInsets()
  const isHorizontal = useIsLandscape()
  const { view, setView, goBack } = useAuthSectionsViewStack({ defaultKey: 'choice' })
  const form = useSignIn({ topLevelErrorMessage })

  function open(next: SignInView) {
    // Clear the error message, because it belongs to the previous view.
    form.setErrorMessage('')
    setView(next)
  }

  const close = useValueAsRef(onClose)
  useFocusEffect(
    useCallback(() => {
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
        close.current()
        return true
      })
      return () => subscription.remove()
    }, [close]),
  )

  return (
    <KeyboardAvoidingView
      behavior={isIos ? 'padding' : 'height'}
      enabled={Platform.OS !== 'web'}
      style={styles.fill}
    >
      <ScrollView
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        contentContainerStyle={[
          styles.page,
          { paddingTop: insets.top + 12, paddingBottom: insets.bottom + 16 },
        ]}
      >
        <YStack alignSelf={view === 'choice' ? 'flex-end' : 'flex-start'}>
          {view === 'choice' ? (
            <IconButton
              name="close"
              size={32}
              color={iconColor}
              onPress={onClose}
              wrapperProps={{ 'aria-label': t('dismiss') }}
            />
          ) : (
            <IconButton
              name="arrow-left"
              size={22}
              color={iconColor}
              onPress={() => {
                goBack()
                form.reset()
              }}
              wrapperProps={{ 'aria-label': t('back') }}
            />
          )}
        </YStack>
        <Animated.View
          key={view}
          style={[
            styles.column,
            fadeIn,
            isTablet && styles.tabletColumn,
            isHorizontal && styles.horizontalColumn,
            (view === 'choice' || isTablet) && styles.centred,
          ]}
        >
          <TwoColorHeader view={view} hasLogo={!isHorizontal} email={form.forgetPasswordEmail} />
          {view === 'choice' && (
            <>
              {isIos && (
                <SocialButton
                  title={t('authentication:continue_with_apple')}
                  provider="apple.com"
                  onPress={onSocialLogin}
                />
              )}
              <SocialButton
                title={t('authentication:continue_with_google')}
                provider="google.com"
                onPress={onSocialLogin}
              />
              <ButtonV2 type="$contrast-ghost" iconName="email" onPress={() => open('login')}>
                {t('authentication:continue_with_email')}
              </ButtonV2>
              <ErrorMessage message={form.errorMessage} />
            </>
          )}
          {view === 'login' && (
            <LoginView
              form={form}
              onSubmit={onEmailLogin}
              onClearPassword={onClearPassword}
              onForgotPassword={() => open('forget')}
            />
          )}
          {view === 'forget' && (
            <ForgetView form={form} onSubmit={onForgetPassword} onSent={() => open('forget_completed')} />
          )}
          {view === 'forget_completed' && (
            <ButtonV2 onPress={() => open('login')}>{t('profile:back_to_login')}</ButtonV2>
          )}
          {isHorizontal && <TermsAndPrivacy />}
        </Animated.View>
        {!isHorizontal && <TermsAndPrivacy />}
      </ScrollView>
    </KeyboardAvoidingView>
  )
}

/** A CSS animation, because fields can't be focused during an `entering` animation of Reanimated. */
const fadeIn = { animationName: { from: { opacity: 0 } }, animationDuration: 200 }

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { flexGrow: 1, paddingHorizontal: 24, gap: 16 },
  column: { flexGrow: 1, width: '100%', maxWidth: 480, alignSelf: 'center', gap: 12 },
  tabletColumn: { width: '50%' },
  horizontalColumn: { width: '60%' },
  centred: { justifyContent: 'center' },
})
