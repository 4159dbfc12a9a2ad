import type * as swiftUi from '@expo/ui/swift-ui'
import type * as swiftUiModifiers from '@expo/ui/swift-ui/modifiers'
import type { LiveActivityEnvironment } from 'expo-widgets'
import type { ActivityParams } from './liveActivity.types'

/**
 * Renders an episode's countdown on the lock screen and in the Dynamic Island. `expo-widgets` passes the source of this
 * function to a separate JavaScript runtime, so it can only use its arguments and the globals there, no imports.
 */
export function countdownLayout(
  { series, startAnotherStoryButton, unlockedButton, translation }: ActivityParams,
  { isStale }: LiveActivityEnvironment,
) {
  'widget'
  const { HStack, Image, Link, Spacer, Text, VStack } = globalThis as unknown as typeof swiftUi
  const {
    activityBackgroundTint,
    aspectRatio,
    background,
    clipShape,
    font,
    foregroundStyle,
    frame,
    lineLimit,
    minimumScaleFactor,
    monospacedDigit,
    multilineTextAlignment,
    padding,
    resizable,
  } = globalThis as unknown as typeof swiftUiModifiers
  const accent = '#8251EC'
  const muted = '#B8B8BD'
  const now = new Date()
  const end = new Date(series.nextReleaseTs)
  const isFinished = isStale || end <= now
  // The activity's only button. A tap anywhere else opens the series.
  const button = isFinished ? unlockedButton : startAnotherStoryButton

  const makeCover = (width: number) => (
    <Image
      uiImage={series.cover}
      modifiers={[
        resizable(),
        aspectRatio({ contentMode: 'fill' }),
        frame({ width, height: width * 1.5 }),
        clipShape('roundedRectangle', 8),
      ]}
    />
  )
  const makeTime = (size: number, width: number) =>
    isFinished ? (
      <Image systemName="play.fill" size={size} color={accent} />
    ) : (
      <Text
        timerInterval={{ lower: now, upper: end }}
        modifiers={[
          font({ size, weight: 'semibold' }),
          monospacedDigit(),
          foregroundStyle('#FFFFFF'),
          lineLimit(1),
          minimumScaleFactor(0.6),
          multilineTextAlignment('trailing'),
          frame({ width, alignment: 'trailing' }),
        ]}
      />
    )
  const titles = (
    <VStack alignment="leading" spacing={2}>
      <Text modifiers={[font({ size: 17, weight: 'semibold' }), foregroundStyle('#FFFFFF'), lineLimit(1)]}>
        {series.title}
      </Text>
      <Text modifiers={[font({ size: 14 }), foregroundStyle(muted), lineLimit(1)]}>
        {translation.chapter_id}
      </Text>
    </VStack>
  )
  const countdown = (
    <HStack>
      <Text modifiers={[font({ size: 14 }), foregroundStyle(muted), lineLimit(1)]}>
        {isFinished ? translation.unlocked : translation.unlocks_in}
      </Text>
      <Spacer />
      {!isFinished && makeTime(20, 100)}
    </HStack>
  )
  const action = (
    <Link destination={button.link}>
      <Text
        modifiers={[
          font({ size: 15, weight: 'semibold' }),
          foregroundStyle('#FFFFFF'),
          lineLimit(1),
          minimumScaleFactor(0.8),
          padding({ horizontal: 12 }),
          frame({ maxWidth: 1000, height: 36 }),
          background(accent),
          clipShape('capsule'),
        ]}
      >
        {button.label}
      </Text>
    </Link>
  )

  return {
    banner: (
      <HStack spacing={14} modifiers={[padding({ all: 14 }), activityBackgroundTint('#171717')]}>
        {makeCover(80)}
        <VStack alignment="leading" spacing={8}>
          {titles}
          {countdown}
          {action}
        </VStack>
      </HStack>
    ),
    compactLeading: <Image systemName="play.rectangle.fill" size={16} color={accent} />,
    compactTrailing: makeTime(14, 56),
    minimal: <Image systemName={isFinished ? 'play.fill' : 'hourglass'} size={14} color={accent} />,
    expandedLeading: makeCover(40),
    expandedCenter: titles,
    expandedBottom: (
      <VStack spacing={8}>
        {countdown}
        {action}
      </VStack>
    ),
  }
}
