import { runtimeEnvVariables } from '@/state/configuration'
import { HighlightedText } from './HighlightedText'
import type { TextProps } from './Text'
import type { TypographySize, TypographyWeight } from './typography'

type TwoColorTitleProps = Pick<TextProps, 'textAlign'> & {
  translationKey?: string
  fontSize?: TypographySize
  fontWeight?: TypographyWeight
}

/** A title that may name the app; its marked part is pink. */
export const TwoColorTitle = ({
  translationKey = 'profile:sign_in_to_v2',
  fontSize = 'xl',
  fontWeight = 'extrabold',
  textAlign,
}: TwoColorTitleProps) => (
  <HighlightedText
    i18nKey={translationKey}
    values={{ appName: runtimeEnvVariables.appDisplayName }}
    size={fontSize}
    weight={fontWeight}
    textAlign={textAlign}
  />
)
