import Svg from 'react-native-svg'
import { GoldCoin, Sparkles } from './GoldCoin'

/** Coins that rain past the edges of a header; its middle stays free for words. */
export const CoinsBackground = () => (
  <Svg width="100%" height="100%" viewBox="0 0 390 220" preserveAspectRatio="xMidYMin slice" aria-hidden>
    <GoldCoin x={26} y={40} size={30} openness={0.7} turn={-32} hasMark />
    <GoldCoin x={84} y={74} size={12} openness={0.5} turn={24} />
    <GoldCoin x={312} y={26} size={14} openness={0.55} turn={-40} />
    <GoldCoin x={360} y={70} size={31} openness={0.75} turn={28} hasMark />
    <GoldCoin x={16} y={142} size={17} openness={0.6} turn={18} />
    <GoldCoin x={366} y={158} size={15} openness={0.45} turn={-18} />
    <Sparkles
      at={[
        [104, 30],
        [278, 58],
        [48, 96],
        [374, 24],
        [270, 20],
      ]}
      size={4}
    />
  </Svg>
)
