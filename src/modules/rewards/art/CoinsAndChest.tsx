import Svg, { Ellipse, G, Path, Rect } from 'react-native-svg'
import { GoldCoin, Sparkles } from './GoldCoin'

const stack = [
  { x: 73, y: 74, shadow: 0.21 },
  { x: 77, y: 62, shadow: 0.3 },
  { x: 71, y: 50, shadow: 0.3 },
]

export const CoinsAndChest = ({ scale = 1 }: { scale?: number }) => (
  <Svg width={162 * scale} height={98 * scale} viewBox="0 0 162 98" fill="none" aria-hidden>
    <Chest />
    <GoldCoin x={36} y={20} size={11} openness={0.78} turnDegrees={-24} hasLogo />
    {stack.map(({ x, y, shadow }) => (
      <G key={y}>
        <GoldCoin x={x} y={y} size={31} openness={0.36} thickness={9} />
        <Ellipse cx={x} cy={y - 1} rx={29} ry={9.5} fill="black" opacity={shadow} />
      </G>
    ))}
    <GoldCoin x={76} y={38} size={31} openness={0.36} thickness={9} hasLogo />
    <GoldCoin x={26} y={66} size={20} openness={0.86} thickness={6} turnDegrees={-62} hasLogo />
    <Sparkles
      at={[
        [58, 12],
        [98, 20],
        [8, 38],
      ]}
      size={3}
    />
  </Svg>
)

const Chest = () => (
  <G transform="translate(104 34)">
    <Path d="M0 24h52v27a4 4 0 0 1-4 4H4a4 4 0 0 1-4-4z" fill="#9A5F5F" />
    <Path d="M0 24h52v9H0z" fill="#7F5253" />
    <Path d="M0 24V16C0 6 7 0 15 0h22c8 0 15 6 15 16v8z" fill="#C27D78" />
    <Path d="M4 15C5 8 10 4 16 4h20c6 0 11 4 12 11z" fill="#9A5F5F" opacity={0.45} />
    <Path d="M8 55V14C8 7 11 2 15 0h4c-4 2-6 7-6 14v41z" fill="#F1A969" />
    <Path d="M44 55V14c0-7-3-12-7-14h-4c4 2 6 7 6 14v41z" fill="#F1A969" />
    <Path d="M8 24h5v5H8zM39 24h5v5h-5z" fill="#FBDF89" />
    <Rect x={0} y={21} width={52} height={5} fill="#F7BF6D" />
    <Rect x={0} y={21} width={52} height={1.6} fill="#FBDF89" />
    <Rect x={20.5} y={18} width={11} height={14} rx={2.5} fill="#F7BF6D" />
    <Path d="M26 22a2.2 2.2 0 0 1 1.2 4.1l.8 3.4h-4l.8-3.4A2.2 2.2 0 0 1 26 22z" fill="#4E433A" />
  </G>
)
