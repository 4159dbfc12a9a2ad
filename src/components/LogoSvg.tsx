import type { StyleProp, ViewStyle } from 'react-native'
import Svg, { Path } from 'react-native-svg'
import { runtimeEnvVariables } from '@/state/configuration'
import { colors } from './colors'
import { logoPath } from './logoPath'

type LogoSvgProps = {
  scale?: number
  style?: StyleProp<ViewStyle>
  /** The part of the app that shows the logo. */
  source?: 'header' | 'sign-in' | 'onboarding' | 'update-popup'
}

const lyrePaths = [
  'M300 120C190 250 130 420 170 590C205 740 320 860 470 920C495 930 515 905 500 885C400 780 330 660 325 520C322 400 350 270 400 165C425 110 345 70 300 120Z',
  'M780 120C890 250 950 420 910 590C875 740 760 860 610 920C585 930 565 905 580 885C680 780 750 660 755 520C758 400 730 270 680 165C655 110 735 70 780 120Z',
  'M540 730C450 660 395 590 395 510C395 440 440 400 490 400C515 400 532 415 540 435C548 415 565 400 590 400C640 400 685 440 685 510C685 590 630 660 540 730Z',
]

/** The logo of the app flavour that was built. */
export function LogoSvg({ scale = 1.1, style, source }: LogoSvgProps) {
  if (runtimeEnvVariables.appName === 'dusklyre') {
    const color = source === undefined || source === 'update-popup' ? 'black' : 'white'
    return (
      <Svg width={24 * scale} height={24 * scale} viewBox="0 0 1080 1080" style={style} aria-hidden>
        {lyrePaths.map((path) => (
          <Path key={path} d={path} fill={color} />
        ))}
      </Svg>
    )
  }
  return (
    <Svg width={21 * scale} height={23 * scale} viewBox="0 0 512 512" fill="none" style={style} aria-hidden>
      <Path d={logoPath} fill={colors.dark.accent.pink} fillRule="evenodd" />
    </Svg>
  )
}
