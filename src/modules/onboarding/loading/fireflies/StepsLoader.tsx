import { useState } from 'react'
import { View } from 'react-native'
import { Text } from '@/components/Text'
import { windowDimensions } from '@/components/window'
import { Step, type StepLook } from './Step'

function StepsList({ steps, look, width }: { steps: readonly string[]; look: StepLook; width?: number }) {
  const [current, setCurrent] = useState(0)
  return (
    <View style={{ minHeight: 135, gap: 20, width }}>
      {steps.map((text, place) => (
        <Step
          key={text}
          text={text}
          look={look}
          isStarted={place <= current}
          onDone={() => setCurrent(place + 1)}
        />
      ))}
    </View>
  )
}

export interface StepsLoaderProps extends StepLook {
  titleTranslation: string
  /** The steps' texts in order. */
  loaderBulletpointsTranslations: readonly string[]
  titleFontSize: number
  /** Makes title and steps as wide as the title's widest line, where the platform tells it. */
  autoWidth: boolean
}

export function StepsLoader({
  titleTranslation,
  loaderBulletpointsTranslations,
  titleFontSize,
  autoWidth,
  ...look
}: StepsLoaderProps) {
  const [width, setWidth] = useState<number>()
  // Once: in a tight fit the lines may break anew, and the width would shrink with each layout.
  const fitTo = (lines: readonly { width: number }[]) =>
    setWidth((known) => known ?? Math.ceil(Math.max(...lines.map((line) => line.width))))

  return (
    <View style={{ gap: 16, alignItems: autoWidth ? 'center' : undefined }}>
      <Text
        weight="bold"
        color={look.textColor}
        fontSize={titleFontSize}
        lineHeight={Math.round(titleFontSize * 1.45)}
        marginBottom={5}
        maxWidth={windowDimensions.width - 48}
        width={width}
        onTextLayout={autoWidth ? ({ nativeEvent }) => fitTo(nativeEvent.lines) : undefined}
      >
        {titleTranslation}
      </Text>
      <StepsList steps={loaderBulletpointsTranslations} look={look} width={width} />
    </View>
  )
}
