import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { SLIDER_HEIGHT, THUMB } from './SeekSlider'
import { valueOnSlider } from './valueOnSlider'

const WIDTH = 6
const HEIGHT = 4

interface SliderBreakPointsProps {
  /** In ms. */
  sliderBreakPoints: number[]
  durationMillis: number
}

/** Marks on the slider's line, where its thumb will stand then. */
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
      {/* Episodes without a duration begin where the next one does. */}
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
