import { runtimeEnvVariables } from '@/state/configuration'
import type { TextKey } from '@/texts/keys'
import { HighlightedText } from './HighlightedText'
import type { TypographySize, TypographyWeight } from './typography'

type TwoColorTitleProps = {
  translationKey?: TextKey
  fontSize?: TypographySize
  fontWeight?: TypographyWeight
}

/** A title with a pink part, which a tag in the translation marks. */
export const TwoColorTitle = ({
  translationKey = 'profile:sign_in_to_v2',
  fontSize = 'xl',
  fontWeight = 'extrabold',
}: TwoColorTitleProps) => (
  <HighlightedText
    i18nKey={translationKey}
    values={{ appName: runtimeEnvVariables.appDisplayName }}
    size={fontSize}
    weight={fontWeight}
  />
)
