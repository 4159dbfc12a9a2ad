import { Pressable, View } from 'react-native'
import { Path } from 'react-native-svg'
import { DrawnIcon } from '../Icon'
import { line } from '../icons'
import { resolveStyle } from '../style'

const tick = { viewBox: '0 0 24 24', shapes: <Path d="M5 12.5L10 17.5L19 7" {...line} strokeWidth={3.5} /> }
const centred = { alignItems: 'center', justifyContent: 'center' } as const

interface CheckboxProps {
  value: boolean
  onChange: (value: boolean) => void
}

export function Checkbox({ value, onChange }: CheckboxProps) {
  const color = value ? '$primary300' : '$neutral600'
  return (
    <View style={{ width: 24, height: 24, pointerEvents: 'box-none', ...centred }}>
      <Pressable
        role="checkbox"
        aria-checked={value}
        onPress={() => onChange(!value)}
        style={resolveStyle({
          width: 18,
          height: 18,
          borderWidth: 2,
          borderRadius: 4,
          borderColor: color,
          backgroundColor: value ? color : '$transparent',
          ...centred,
        })}
      >
        {value && <DrawnIcon drawing={tick} size={14} />}
      </Pressable>
    </View>
  )
}
