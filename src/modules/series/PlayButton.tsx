import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { useTranslation } from '@/texts/useTranslation'

interface PlayButtonProps {
  onPress: () => void
  minWidth?: number
  /** Duration in ms of an animation that fills the button. */
  countdown?: number
}

export function PlayButton({ onPress, minWidth, countdown }: PlayButtonProps) {
  const { t } = useTranslation()
  return (
    <Button
      onPress={onPress}
      text={t('ui:play')}
      icon={<Icon name="play-circle" size={24} color={colors.dark.white} />}
      minWidth={minWidth}
      animatedFillBackgroundCountDownMS={countdown}
    />
  )
}
