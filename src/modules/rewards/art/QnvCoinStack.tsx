import Svg from 'react-native-svg'
import { useIsUserInEpisodePricing } from '@/modules/coins'
import { GoldCoin, Sparkles } from './GoldCoin'

/**
 * The coins beside the amount of a reward. Hidden for viewers who see amounts as a number of episodes instead of coins.
 */
export function QnvCoinStack({ scale = 1.3 }: { scale?: number }) {
  if (useIsUserInEpisodePricing()) return null
  return (
    <Svg width={28 * scale} height={22 * scale} viewBox="0 0 28 22" fill="none" aria-hidden>
      <GoldCoin x={17.5} y={14} size={9} thickness={3} />
      <GoldCoin x={9} y={8.5} size={6.2} openness={0.8} thickness={2} turnDegrees={-28} />
      <Sparkles
        at={[
          [20, 3],
          [25.5, 7],
          [3, 18.5],
        ]}
        size={1.1}
      />
    </Svg>
  )
}
