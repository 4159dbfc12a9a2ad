import Svg, { Path, Rect } from 'react-native-svg'

export const PhoneHeart = ({ width }: { width: number }) => (
  <Svg width={width} height={width * 0.33} viewBox="0 0 300 99" fill="none" aria-hidden>
    <Path
      d="M96 30h-34a8 8 0 0 0-8 8v16a8 8 0 0 0 8 8h6v10l12-10h16M204 40h32a8 8 0 0 1 8 8v14a8 8 0 0 1-8 8h-5v9l-11-9h-16"
      stroke="#8251EC"
      strokeWidth={3}
      strokeLinejoin="round"
      strokeLinecap="round"
    />
    <Path d="M67 46h18M214 55h19" stroke="#8251EC" strokeWidth={3} strokeLinecap="round" />
    <Rect x={122} y={3} width={56} height={93} rx={11} fill="#2E2C31" stroke="#D4D4D4" strokeWidth={3} />
    <Rect x={142} y={9} width={16} height={3} rx={1.5} fill="#D4D4D4" />
    <Path
      d="M150 70C137 60 131 53 131 45a10 10 0 0 1 19-4.5 10 10 0 0 1 19 4.5c0 8-6 15-19 25z"
      fill="#EA3694"
    />
    <Path d="M137 44a5 5 0 0 1 5-5" stroke="white" strokeWidth={2.5} strokeLinecap="round" opacity={0.7} />
    <Path
      d="M108 16v8M104 20h8M192 22v6M189 25h6M186 82v6M183 85h6"
      stroke="#F6B646"
      strokeWidth={2}
      strokeLinecap="round"
    />
  </Svg>
)
