import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { ShareArrow } from '@/components/ShareArrow'
import { hapticLightImpact } from '@/platform/device/haptics'
import { ScreencastGlyph } from '../screencastPictures'

const pictures = {
  'episodes-list': <Icon family="FontAwesome5" name="layer-group" size={30} />,
  screencast: <ScreencastGlyph />,
  share: <ShareArrow />,
}

interface VideoButtonProps {
  name: keyof typeof pictures
  label: string
  onPress: () => void
  marginTop?: number
}

export function VideoButton({ name, label, onPress, marginTop }: VideoButtonProps) {
  return (
    <PressableOpacity
      aria-label={label}
      testID={`player-${name}`}
      onPress={() => {
        hapticLightImpact()
        onPress()
      }}
      style={{
        width: 60,
        height: 60,
        borderRadius: 30,
        marginTop,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      {pictures[name]}
    </PressableOpacity>
  )
}
