import { useRef } from 'react'
import { useWindowDimensions } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { BottomSheet } from '@/components/BottomSheet'
import { Box } from '@/components/Box'
import { Button } from '@/components/Button'
import { Text } from '@/components/Text'
import { Trans } from '@/texts/Trans'
import { useTranslation } from '@/texts/useTranslation'
import { PhoneToTelevision, ScreenShareSymbol } from './screencastPictures'

function getPictureHeight(windowWidth: number) {
  if (windowWidth >= 250) return 264
  return windowWidth >= 200 ? 200 : 175
}

const bold = { 0: <Text weight="bold" /> }

interface ScreencastInstructionsProps {
  visible: boolean
  onDismiss: () => void
}

/** Explains how to show the phone's screen on a television. */
export function ScreencastInstructions({ visible, onDismiss }: ScreencastInstructionsProps) {
  const { t } = useTranslation()
  const maxHeight = getPictureHeight(useWindowDimensions().width)
  const isDismissed = useRef(false)

  function dismiss(action: 'button' | 'backdrop') {
    if (!isDismissed.current) {
      trackInfo('player-screencast_instructions-closed', { action })
      onDismiss()
    }
    // After a press of the button, the bottom sheet also calls `afterClose`. Ignore that call.
    isDismissed.current = action === 'button'
  }

  return (
    <BottomSheet hidden={!visible} afterClose={() => dismiss('backdrop')}>
      <Box width="100%" maxWidth={450} alignSelf="center" paddingTop={20} gap={24}>
        <Text role="heading" size="lg" weight="bold" textAlign="center">
          {t('playlist:screencast_title')}
        </Text>
        <Box maxHeight={maxHeight} aspectRatio={1.6} maxWidth="100%" alignSelf="center">
          <PhoneToTelevision />
        </Box>
        <Box gap={12}>
          <Text>{t('playlist:screencast_instructions_android_1')}</Text>
          <Text>
            <Trans i18nKey="playlist:screencast_instructions_android_2" components={bold} />
          </Text>
          <Text>
            <Trans i18nKey="playlist:screencast_instructions_android_3" components={bold} />{' '}
            <ScreenShareSymbol />
          </Text>
          <Text>{t('playlist:screencast_instructions_4')}</Text>
        </Box>
        <Button text={t('playlist:screencast_got_it')} onPress={() => dismiss('button')} />
      </Box>
    </BottomSheet>
  )
}
