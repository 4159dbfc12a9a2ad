import type { ReactNode } from 'react'
import {
  type ColorValue,
  type DimensionValue,
  type StyleProp,
  type TextStyle,
  useWindowDimensions,
  type ViewStyle,
} from 'react-native'
import { Box } from './Box'
import { CountDownFill, ShimmerBand } from './ButtonLayers'
import { colors } from './colors'
import { LoadingSpinner } from './LoadingSpinner'
import { PressableOpacity } from './PressableOpacity'
import { Text } from './Text'
import type { TypographySize, TypographyWeight } from './typography'

export const DEFAULT_PADDING_VERTICAL = 10
/** Height to reserve for a button in a layout. */
export const DEFAULT_BUTTON_HEIGHT = 50

export type ButtonProps = Pick<
  ViewStyle,
  'alignItems' | 'borderRadius' | 'flex' | 'shadowRadius' | 'shadowColor' | 'shadowOpacity'
> & {
  text?: string
  secondaryText?: string
  icon?: ReactNode
  /** Screen readers read this label instead of the texts. */
  label?: string
  testID?: string
  textSize?: TypographySize
  textWeight?: TypographyWeight
  textColor?: ColorValue
  textAlign?: TextStyle['textAlign']
  textDecorationLine?: TextStyle['textDecorationLine']
  wraps?: boolean
  color?: ColorValue
  paddingVertical?: DimensionValue
  width?: DimensionValue
  minWidth?: DimensionValue
  minHeight?: DimensionValue
  disabled?: boolean
  /** True shows a spinner. If the prop is set at all, even to false, the button doesn't fade while it is pressed. */
  isLoading?: boolean
  onPress?: () => void
  /** Duration of a countdown, shown as a shade that fills the button. */
  animatedFillBackgroundCountDownMS?: number
  enableShimmer?: boolean
  shimmerDuration?: number
  shimmerDelay?: number
  shimmerRotation?: string
  shimmerGradientStyle?: StyleProp<ViewStyle>
}

const ignorePress = () => {}
const labels = { flexDirection: 'row', flexShrink: 1, gap: 2 } as const

export function Button({
  text,
  secondaryText,
  icon,
  label,
  testID,
  textSize = 'md',
  textWeight = 'semibold',
  textColor,
  textAlign = 'auto',
  textDecorationLine = 'none',
  wraps = false,
  alignItems,
  color = colors.dark.accent.primary,
  borderRadius = 6,
  paddingVertical = DEFAULT_PADDING_VERTICAL,
  minHeight = 46,
  width,
  minWidth,
  flex,
  disabled = false,
  isLoading,
  onPress,
  animatedFillBackgroundCountDownMS: countDown,
  enableShimmer = false,
  shimmerDuration = 1500,
  shimmerDelay = 2000,
  shimmerRotation = '0deg',
  shimmerGradientStyle,
  ...shadow
}: ButtonProps) {
  const isBlocked = disabled || isLoading === true
  const textStyle = {
    size: textSize,
    weight: textWeight,
    paddingVertical: 1,
    // Allows browsers to break a word that is longer than the button.
    minWidth: 0,
    // Never truncate the text for viewers who have chosen a larger font.
    numberOfLines: useWindowDimensions().fontScale > 1 || wraps ? undefined : 1,
    selectable: false,
  }

  return (
    <PressableOpacity
      // Ignore presses during loading instead of disabling the button: a disabled button loses the keyboard focus.
      onPress={isLoading ? ignorePress : onPress}
      disabled={disabled}
      hitSlop={5}
      activeOpacity={isLoading === undefined ? undefined : 1}
      style={{ width, flex, minWidth, maxWidth: '100%' }}
      role="button"
      aria-label={label ?? [text, secondaryText].filter(Boolean).join(' ')}
      aria-busy={isLoading}
      testID={testID}
    >
      <Box
        flexDirection="row"
        justifyContent="center"
        alignItems="center"
        alignContent="center"
        position="relative"
        overflow="hidden"
        backgroundColor={color}
        opacity={disabled ? 0.3 : 1}
        borderRadius={borderRadius}
        paddingVertical={paddingVertical}
        paddingHorizontal={20}
        minHeight={minHeight}
        {...shadow}
      >
        {countDown ? <CountDownFill duration={countDown} width={width} minWidth={minWidth} /> : null}
        {enableShimmer && !isBlocked && (
          <ShimmerBand
            width={width}
            duration={shimmerDuration}
            delay={shimmerDelay}
            rotation={shimmerRotation}
            gradientStyle={shimmerGradientStyle}
          />
        )}
        {isLoading ? (
          <LoadingSpinner size="small" color={colors.dark.white} />
        ) : (
          <Box {...labels} flexWrap="wrap" justifyContent="center" alignItems={alignItems}>
            <Box {...labels} alignItems={alignItems}>
              {icon}
              {text ? (
                <Text
                  {...textStyle}
                  textAlign={textAlign}
                  textDecorationLine={textDecorationLine}
                  color={textColor}
                >
                  {text}
                </Text>
              ) : null}
            </Box>
            {secondaryText ? <Text {...textStyle}>{secondaryText}</Text> : null}
          </Box>
        )}
      </Box>
    </PressableOpacity>
  )
}
