import { useEffect, useState } from 'react'
import { Modal, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { LoadingSpinner } from '@/components/LoadingSpinner'
import { RoundCloseIcon } from '@/components/RoundCloseIcon'
import { hasDecided } from '@/consent/mayTrack'
import { HtmlPage } from '@/platform/webPages/htmlPage'
import { SCREEN_PADDING } from '@/state/appConstants'
import { runtimeEnvVariables } from '@/state/configuration'
import { useAppSelector } from '@/state/hooks'
import { followAction } from './followAction'
import type { OpenMessage } from './openMessage'
import { pageScript, readAction } from './pageScript'
import { useInAppMessage } from './useInAppMessage'

const title = runtimeEnvVariables.appDisplayName

/** If a message's page hasn't rendered after this time, the app adds its own close button. */
const RENDER_TIMEOUT_MS = 2000

/** Waits until the viewer has decided on consent, and then shows the CRM's in-app messages. */
export function InAppMessageModal() {
  const isDecided = useAppSelector((state) => hasDecided('iterable', state))
  const userId = useAppSelector((state) => state.user.userId)
  return isDecided && userId ? <ViewersMessage key={userId} userId={userId} /> : null
}

function ViewersMessage({ userId }: { userId: string }) {
  const { message, markShown, close } = useInAppMessage(userId)
  const [shown, setShown] = useState(message)
  // Keep rendering a closed message while the modal slides out.
  if (message && message !== shown) setShown(message)

  if (!shown) return null
  return (
    <Modal
      transparent
      statusBarTranslucent
      animationType="slide"
      visible={message !== undefined}
      onShow={markShown}
      onRequestClose={() => close(shown)}
      aria-label={title}
    >
      <MessagePage key={shown.messageId} message={shown} close={() => close(shown)} />
    </Modal>
  )
}

function MessagePage({ message, close }: { message: OpenMessage; close: () => void }) {
  const { top } = useSafeAreaInsets()
  const [isLoading, setIsLoading] = useState(true)
  const [isRendered, setIsRendered] = useState(false)
  const [isLate, setIsLate] = useState(false)
  const [lacksCloseButton, setLacksCloseButton] = useState(false)
  const addCloseButton = () => setLacksCloseButton(true)

  useEffect(() => {
    const timer = setTimeout(() => setIsLate(true), RENDER_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [])

  function handleMessage(text: string) {
    if (message.isClosed()) return
    if (text === 'close-btn-clicked') return close()
    if (text === 'no-close-btn') return addCloseButton()
    if (text === 'message-rendered') {
      setIsRendered(true)
      return message.markRendered()
    }
    const clickedUrl = readAction(text)
    if (!clickedUrl) return
    message.markClicked(clickedUrl)
    void followAction(clickedUrl, close)
  }

  return (
    <>
      <HtmlPage
        html={message.html}
        title={title}
        script={pageScript}
        onLoad={() => setIsLoading(false)}
        onLeave={addCloseButton}
        onMessage={handleMessage}
      />
      {isLoading && (
        <View style={styles.spinner}>
          <LoadingSpinner />
        </View>
      )}
      {(lacksCloseButton || (isLate && !isRendered)) && (
        <RoundCloseIcon top={top + 6} right={SCREEN_PADDING} onPress={close} />
      )}
    </>
  )
}

const styles = StyleSheet.create({
  spinner: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
})
