import Svg, { Path } from 'react-native-svg'
import { colors } from '@/components/colors'

const envelope = 'M25 12V6a2 2 0 0 0-2-2H4a2 2 0 0 0-2 2v13a2 2 0 0 0 2 2h8M2.6 5.2 13.5 13.5 24.4 5.2'
const marks = { check: 'M17 21.5l3.5 3.5 6.5-7.5', lines: 'M17 17.5h10M17 21.5h10M17 25.5h6' }

export const EnvelopeGlyph = ({ mark }: { mark: keyof typeof marks }) => (
  <Svg width={29} height={28} viewBox="0 0 29 28" fill="none" aria-hidden>
    <Path
      d={`${envelope}${marks[mark]}`}
      stroke={colors.dark.accent.pink}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
)
