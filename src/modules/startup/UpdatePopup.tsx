import { Image } from 'expo-image'
import { type PropsWithChildren, useEffect, useRef, useState } from 'react'
import { Linking, ScrollView, StyleSheet, View } from 'react-native'
import { isTablet } from '@/client/cachedDeviceInfo'
import { Box } from '@/components/Box'
import { BoxStack } from '@/components/BoxStack'
import { CoverableContent } from '@/components/CoverableContent'
import { spacing } from '@/components/colors'
import { LogoSvg } from '@/components/LogoSvg'
import { useAppCover } from '@/components/modals'
import { Picture } from '@/components/Picture'
import { SafeAreaView } from '@/components/SafeAreaView'
import { useModalFocus } from '@/components/useModalFocus'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import type { PayloadOf } from '@/contract/flagDefinitions'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { APP_STORE_URL, GOOGLE_PLAY_URL } from '@/state/appConstants'
import { isIos } from '@/state/platformFacts'
import { ButtonV2, SizableText } from '@/ui-kit'

const storeUrl = isIos ? APP_STORE_URL : GOOGLE_PLAY_URL

const openStore = () =>
  Linking.openURL(storeUrl).catch(() => {
    // Ignore the error: the device has no app store.
  })

/**
 * Asks the viewer to update the app. The prompt is shown on top of the whole app. If the viewer skips it, it is shown
 * again when they return to the app, unless its image couldn't be loaded.
 */
export function UpdatePopup({ children }: PropsWithChildren) {
  const { isVariant, payload } = useSafeABTest('testUpdatePopup')
  const [isSkipped, setIsSkipped] = useState(false)
  const [isImageReady, setIsImageReady] = useState(false)
  const imageUrl = payload?.imgURL

  useEffect(() => {
    setIsImageReady(!imageUrl)
    if (imageUrl) Image.prefetch(imageUrl).then(setIsImageReady, () => setIsImageReady(false))
  }, [imageUrl])

  useReturnToForeground(() => {
    if (isImageReady) setIsSkipped(false)
  })

  const content = isVariant && !isSkipped ? payload : undefined
  return (
    <>
      <CoverableContent isCovered={Boolean(content)}>{children}</CoverableContent>
      {content && <Prompt {...content} skip={() => setIsSkipped(true)} />}
    </>
  )
}

type PromptProps = NonNullable<PayloadOf<'testUpdatePopup'>> & { skip: () => void }

function Prompt({ title, body, primaryBtnText, skipBtnConfig, imgURL: imageUrl, skip }: PromptProps) {
  const frame = useRef<View>(null)
  const canSkip = skipBtnConfig?.canSkip ?? false
  useModalFocus(frame, { isActive: true, onEscape: () => canSkip && skip() })
  useAppCover(true)

  return (
    <View ref={frame} style={styles.screen} role="dialog" aria-modal accessibilityViewIsModal>
      {imageUrl ? <Picture source={imageUrl} contentFit="cover" style={StyleSheet.absoluteFill} /> : null}
      <SafeAreaView style={styles.safeArea}>
        <Box
          flex={1}
          alignSelf="center"
          justifyContent="center"
          gap={spacing.md}
          width={isTablet ? '60%' : '100%'}
          maxWidth={480}
          padding={spacing.lg}
        >
          {/* `tabIndex` makes the text focusable, so that the viewer can scroll it with the keyboard. */}
          <ScrollView style={styles.text} tabIndex={0}>
            <BoxStack space="md" alignItems="center">
              <LogoSvg scale={3.5} source="update-popup" />
              <SizableText role="heading" size="$2xl" fontWeight="bold" textAlign="center">
                {title}
              </SizableText>
              <SizableText textAlign="center">{body}</SizableText>
            </BoxStack>
          </ScrollView>
          <BoxStack space="md" alignItems="center">
            <ButtonV2 width="100%" onPress={openStore}>
              {primaryBtnText}
            </ButtonV2>
            {canSkip ? (
              <ButtonV2 type="$silent-ghost" size="$xs" onPress={skip}>
                {skipBtnConfig?.btnText}
              </ButtonV2>
            ) : null}
          </BoxStack>
        </Box>
      </SafeAreaView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { position: 'absolute', inset: 0, backgroundColor: '#171717F7' },
  safeArea: { flex: 1 },
  // By default, a `ScrollView` fills the free space, which would move the buttons to the bottom of the screen.
  text: { flexGrow: 0 },
})
