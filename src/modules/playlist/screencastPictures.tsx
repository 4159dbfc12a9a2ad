import Svg, { Circle, Path, Rect } from 'react-native-svg'
import { colors } from '@/components/colors'

const { accent, backgroundAlt, grey, white } = colors.dark
const play = 'M0 -14 L24 0 L0 14 Z'

export const PhoneToTelevision = () => (
  <Svg width="100%" height="100%" viewBox="0 0 320 200" aria-hidden>
    <Rect x={112} y={24} width={192} height={116} rx={10} fill={grey.normal} />
    <Rect x={119} y={31} width={178} height={102} rx={5} fill={accent.primary} />
    <Path d="M196 140h24l6 22h-36z" fill={grey.normal} />
    <Rect x={168} y={160} width={80} height={7} rx={3.5} fill={grey.normal} />
    <Path d={play} fill={white} transform="translate(198 82)" />
    <Rect x={16} y={70} width={62} height={116} rx={11} fill={grey.light} />
    <Rect x={21} y={76} width={52} height={104} rx={7} fill={backgroundAlt.secondary} />
    <Path d={play} fill={accent.pink} transform="translate(37 128) scale(0.8)" />
    {[14, 26, 38].map((radius) => (
      <Path
        key={radius}
        d={`M47 ${58 - radius}a${radius} ${radius} 0 0 1 ${radius} ${radius}`}
        stroke={white}
        strokeWidth={5}
        strokeLinecap="round"
        fill="none"
      />
    ))}
  </Svg>
)

/** The symbol of the "Smart View" button on Samsung phones, for use within a text. */
export const ScreenShareSymbol = () => (
  <Svg width={30} height={30} viewBox="0 0 30 30" style={{ transform: [{ translateY: 8 }] }} aria-hidden>
    <Circle cx={15} cy={15} r={15} fill={accent.primary} />
    <Path
      d="M9 17.5V10.5a1.5 1.5 0 0 1 1.5 -1.5h9a1.5 1.5 0 0 1 1.5 1.5v7a1.5 1.5 0 0 1 -1.5 1.5h-2M13.5 15.5l3 3l-3 3M16 18.5H9"
      stroke={white}
      strokeWidth={1.8}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
  </Svg>
)

export const ScreencastGlyph = () => (
  <Svg width={29} height={23} viewBox="0 0 23 18" aria-hidden>
    <Path
      d="M1.2 5V2.7A1.5 1.5 0 0 1 2.7 1.2H20.3A1.5 1.5 0 0 1 21.8 2.7V15.3A1.5 1.5 0 0 1 20.3 16.8H14M1.2 8.6A8.2 8.2 0 0 1 9.4 16.8M1.2 12.4A4.4 4.4 0 0 1 5.6 16.8M1.2 16.8H1.3"
      stroke={white}
      strokeWidth={2.2}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
  </Svg>
)
