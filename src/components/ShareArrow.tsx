import Svg, { Path } from 'react-native-svg'
import { colors } from './colors'

export const ShareArrow = () => (
  <Svg width={29} height={25} viewBox="0 0 23 20">
    <Path
      fill={colors.dark.white}
      d="M13.6 1.1c0-.9 1-1.4 1.7-.8l7.3 6.8c.5.4.5 1.2 0 1.6l-7.3 6.8c-.7.6-1.7.1-1.7-.8v-3.3c-5.5 0-9.3 1.5-12.1 6-.4.6-1.3.4-1.2-.4C1 10 5 5.100 13.600 4.300z"
    />
  </Svg>
)
