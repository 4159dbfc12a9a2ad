import { useColorScheme } from 'react-native'
import { PressableOpacity, type PressableOpacityProps } from '@/components/PressableOpacity'
import { Text, type TextProps } from '@/components/Text'

export interface PromptProps {
  onAllow: () => void
  onDontAllow: () => void
  /** Shows an arrow that points at "Allow". */
  showArrow?: boolean
}

export const useIsDark = () => useColorScheme() !== 'light'

/** In the font of the system's dialogs, which these prompts imitate. */
export const PromptText = (props: TextProps) => <Text fontFamily="Roboto" selectable={false} {...props} />

type PromptButtonProps = Pick<PressableOpacityProps, 'onPress' | 'style'> & Omit<TextProps, 'onPress' | 'ref'>

export const PromptButton = ({ onPress, style, children, ...text }: PromptButtonProps) => (
  <PressableOpacity onPress={onPress} hitSlop={0} style={style}>
    <PromptText textAlign="center" {...text}>
      {children}
    </PromptText>
  </PressableOpacity>
)
