import { StyleSheet } from 'react-native'
import Svg from 'react-native-svg'
import { GoldCoin, Sparkles } from './GoldCoin'

const half = { width: 150, height: 220, 'aria-hidden': true } as const

/** Coins at both edges of a header. The middle stays free for its text. */
export const CoinsBackground = () => (
  <>
    <Svg {...half} style={styles.left}>
      <GoldCoin x={26} y={40} size={30} openness={0.7} turnDegrees={-32} hasLogo />
      <GoldCoin x={84} y={74} size={12} openness={0.5} turnDegrees={24} />
      <GoldCoin x={16} y={142} size={17} openness={0.6} turnDegrees={18} />
      <Sparkles
        at={[
          [86, 12],
          [48, 96],
        ]}
        size={4}
      />
    </Svg>
    <Svg {...half} viewBox="240 0 150 220" style={styles.right}>
      <GoldCoin x={330} y={15} size={13} openness={0.55} turnDegrees={-40} />
      <GoldCoin x={360} y={70} size={31} openness={0.75} turnDegrees={28} hasLogo />
      <GoldCoin x={366} y={158} size={15} openness={0.45} turnDegrees={-18} />
      <Sparkles
        at={[
          [290, 62],
          [374, 24],
          [282, 10],
        ]}
        size={4}
      />
    </Svg>
  </>
)

const styles = StyleSheet.create({
  left: { position: 'absolute', top: 0, left: 0 },
  right: { position: 'absolute', top: 0, right: 0 },
})
