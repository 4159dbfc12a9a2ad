import type { TextKey } from '@/texts/keys'
import type { TextValues } from '@/texts/lookup'
import { Trans } from '@/texts/Trans'
import { colors } from './colors'
import { Text, type TextProps } from './Text'

type HighlightedTextProps = Omit<TextProps, 'children'> & { i18nKey: TextKey; values?: TextValues }

/** Shows a text in which the part between <0> and </0>, or between <2> and </2>, is pink. */
export function HighlightedText({ i18nKey, values, ...style }: HighlightedTextProps) {
  const { size, weight, fontSize, lineHeight } = style
  const highlight = <Text {...{ size, weight, fontSize, lineHeight }} color={colors.dark.accent.pink} />
  return (
    <Text role="heading" {...style}>
      <Trans i18nKey={i18nKey} values={values} components={{ 0: highlight, 2: highlight }} />
    </Text>
  )
}
