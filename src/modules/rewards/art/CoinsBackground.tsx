import Svg from 'react-native-svg'
import { GoldCoin, Sparkles } from './GoldCoin'

/** Coins that rain past the edges of a header; its middle stays free for words. */
export const CoinsBackground = () => (
  <Svg width="100%" height="100%" viewBox="0 0 390 220" preserveAspectRatio="xMidYMin slice" aria-hidden>
    <GoldCoin x={22} y={44} size={30} openness={0.7} turn={-32} hasMark />
    <GoldCoin x={86} y={112} size={13} openness={0.5} turn={24} />
    <GoldCoin x={58} y={186} size={21} openness={0.8} turn={-12} hasMark />
    <GoldCoin x={318} y={30} size={15} openness={0.55} turn={-40} />
    <GoldCoin x={364} y={86} size={32} openness={0.75} turn={28} hasMark />
    <GoldCoin x={322} y={168} size={17} openness={0.45} turn={-18} />
    <Sparkles
      at={[
        [104, 30],
        [286, 84],
        [24, 118],
        [374, 24],
        [270, 20],
      ]}
      size={4}
    />
  </Svg>
)
