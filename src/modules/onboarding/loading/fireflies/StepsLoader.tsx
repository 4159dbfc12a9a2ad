import { useState } from 'react'
import { View } from 'react-native'
import { Text } from '@/components/Text'
import { windowDimensions } from '@/components/window'
import { Step, type StepLook } from './Step'

function StepsList({ steps, look, width }: { steps: readonly string[]; look: StepLook; width?: number }) {
  const [current, setCurrent] = useState(0)
  return (
    <View style={{ minHeight: 135, gap: 20, width }}>
      {steps.map((text, index) => (
        <Step
          key={text}
          text={text}
          look={look}
          isStarted={index <= current}
          onDone={() => setCurrent(index + 1)}
        />
      ))}
    </View>
  )
}

export interface StepsLoaderProps extends StepLook {
  titleTranslation: string
  loaderBulletpointsTranslations: readonly string[]
  titleFontSize: number
  /**
   * Makes the title and the steps as wide as the longest line of the title. Has no effect on platforms that don't
   * measure lines.
   */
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
  // Keep the first measured width. At that width the title may wrap differently, so each further measurement could make
  // the title narrower.
  const fitTo = (lines: readonly { width: number }[]) =>
    setWidth((previous) => previous ?? Math.ceil(Math.max(...lines.map((line) => line.width))))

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
