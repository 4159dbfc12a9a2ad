import { colors } from '@/components/colors'
import { Text, type TextProps } from '@/components/Text'
import type { TextValues } from '@/texts/lookup'
import { Trans } from '@/texts/Trans'

type HighlightedTextProps = Omit<TextProps, 'children'> & { i18nKey: string; values?: TextValues }

/** A text whose part between <0> and </0> stands out in pink. */
export function HighlightedText({ i18nKey, values, ...style }: HighlightedTextProps) {
  const { size, weight, fontSize, lineHeight } = style
  const highlight = { size, weight, fontSize, lineHeight, color: colors.dark.accent.pink }
  return (
    <Text role="heading" {...style}>
      <Trans i18nKey={i18nKey} values={values} components={{ 0: <Text {...highlight} /> }} />
    </Text>
  )
}
