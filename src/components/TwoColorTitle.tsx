import { runtimeEnvVariables } from '@/state/configuration'
import type { TextKey } from '@/texts/keys'
import { HighlightedText } from './HighlightedText'
import type { TypographySize, TypographyWeight } from './typography'

type TwoColorTitleProps = {
  translationKey?: TextKey
  fontSize?: TypographySize
  fontWeight?: TypographyWeight
}

/** A title that can contain the app's name. A tag in the translation marks the part that is pink. */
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
