import Svg, { Circle, Ellipse, G, Path } from 'react-native-svg'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { logoPath } from './logoPath'

const glint = { stroke: 'white', strokeOpacity: 0.5 }
const markScale = 0.021

/** The coin icon next to an amount. Hidden in the A/B test that shows amounts in episodes instead of coins. */
export function QnvCoin({ scale = 1.3 }: { scale?: number }) {
  const { payload } = useSafeABTest('testEpisodePricing')
  if (payload?.enabled) return null

  return (
    <Svg width={25 * scale} height={25 * scale} viewBox="0 0 24 24" fill="none" aria-hidden>
      <Circle cx={12} cy={12} r={12} fill="#FDD835" />
      <Circle cx={12} cy={12} r={11.3} strokeWidth={0.5} {...glint} />
      <Path d="M14 .95L.95 14" strokeWidth={1.9} {...glint} />
      <Path d="M17.4 1.8L1.8 17.4" strokeWidth={0.7} {...glint} />
      <Path d="M22.5 8L8 22.5" strokeWidth={1.3} {...glint} />
      <Path d="M23.5 11.25L11.25 23.5" strokeWidth={0.6} {...glint} />
      <Circle cx={12.45} cy={12.75} r={9.4} fill="white" fillOpacity={0.5} />
      <Circle cx={12} cy={12.3} r={9.4} fill="#F39E09" />
      <Path d="M5.82 19.38A9.4 9.4 0 1 1 19.08 6.12A9.4 9.4 0 0 0 5.82 19.38Z" fill="#E88102" />
      <Ellipse
        cx={9}
        cy={9.2}
        rx={5.4}
        ry={2.8}
        transform="rotate(-45 9 9.2)"
        fill="white"
        fillOpacity={0.25}
      />
      <G transform={`translate(6.62 7.35) scale(${markScale})`}>
        <Path d={logoPath} fill="#DB6704" fillRule="evenodd" />
      </G>
      <G transform={`translate(6.62 6.35) scale(${markScale})`}>
        <Path d={logoPath} fill="#FEEC9A" fillRule="evenodd" stroke="#FEEC9A" strokeWidth={0.4 / markScale} />
      </G>
    </Svg>
  )
}
