import { Ellipse, G, Path } from 'react-native-svg'
import { logoPath } from '@/components/logoPath'

const gold = { rim: '#FEB423', face: '#FEEC9A', disc: '#F6B646', notch: '#D9794F', mark: '#DB6704' }

interface GoldCoinProps {
  x: number
  y: number
  /** The coin's radius. */
  size: number
  /** Viewing angle: 0 from the side, 1 from above. */
  openness?: number
  thickness?: number
  turnDegrees?: number
  hasLogo?: boolean
}

/** Draws short strokes along the front edge of the coin. */
function drawNotches(size: number, height: number, thickness: number) {
  const strokes = [15, 35, 55, 75, 95, 115, 135, 155].map((degrees) => {
    const angle = (degrees * Math.PI) / 180
    const top = Math.sin(angle) * height + thickness * 0.3
    return `M${(Math.cos(angle) * size).toFixed(2)} ${top.toFixed(2)}v${(thickness * 0.5).toFixed(2)}`
  })
  return strokes.join('')
}

/** A coin for use within an `Svg`. */
export function GoldCoin({
  x,
  y,
  size,
  openness = 0.45,
  thickness = size * 0.28,
  turnDegrees = 0,
  hasLogo = false,
}: GoldCoinProps) {
  const height = size * openness
  const side = `M${-size} 0v${thickness}a${size} ${height} 0 0 0 ${2 * size} 0v${-thickness}z`
  // `logoPath` has a size of 512 by 512.
  const scale = (size * 0.95) / 512
  const placeLogo = (lift: number) =>
    `translate(${-256 * scale} ${-265 * scale * openness - lift}) scale(${scale} ${scale * openness})`
  return (
    <G transform={`translate(${x} ${y}) rotate(${turnDegrees})`}>
      <Path d={side} fill={gold.rim} />
      <Path
        d={drawNotches(size, height, thickness)}
        stroke={gold.notch}
        strokeWidth={size * 0.09}
        strokeLinecap="round"
      />
      <Ellipse rx={size} ry={height} fill={gold.rim} />
      <Ellipse rx={size * 0.92} ry={height * 0.9} fill={gold.face} />
      <Ellipse rx={size * 0.76} ry={height * 0.74} fill={gold.disc} />
      {hasLogo && (
        <>
          <Path d={logoPath} transform={placeLogo(0)} fill={gold.mark} fillRule="evenodd" />
          <Path d={logoPath} transform={placeLogo(size * 0.06)} fill={gold.face} fillRule="evenodd" />
        </>
      )}
    </G>
  )
}

/** Small plus signs around the coins. */
export const Sparkles = ({ at, size }: { at: [x: number, y: number][]; size: number }) => (
  <Path
    d={at.map(([x, y]) => `M${x - size} ${y}h${2 * size}M${x} ${y - size}v${2 * size}`).join('')}
    stroke={gold.face}
    strokeWidth={size * 0.6}
    strokeLinecap="round"
  />
)
