import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { SLIDER_HEIGHT, THUMB } from './SeekSlider'
import { valueOnSlider } from './valueOnSlider'

const WIDTH = 6
const HEIGHT = 4

interface SliderBreakPointsProps {
  /** Start positions of the episodes that have no landscape stream, in ms from the start of the movie. */
  sliderBreakPoints: number[]
  durationMillis: number
}

/** Marks the episodes without a landscape stream on the slider. */
export function SliderBreakPoints({ sliderBreakPoints, durationMillis }: SliderBreakPointsProps) {
  return (
    <Box
      position="absolute"
      left={THUMB / 2}
      right={THUMB / 2}
      top={(SLIDER_HEIGHT - HEIGHT) / 2}
      height={HEIGHT}
      pointerEvents="none"
    >
      {/* Removes duplicates, because an episode without a duration starts at the same position as the next one. */}
      {[...new Set(sliderBreakPoints)].map((positionMillis) => (
        <Box
          key={positionMillis}
          position="absolute"
          left={`${valueOnSlider({ positionMillis, durationMillis }) * 100}%`}
          marginLeft={-WIDTH / 2}
          width={WIDTH}
          height={HEIGHT}
          backgroundColor={colors.dark.accent.primary}
        />
      ))}
    </Box>
  )
}
