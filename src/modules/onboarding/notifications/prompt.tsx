import { useColorScheme } from 'react-native'
import { PressableOpacity, type PressableOpacityProps } from '@/components/PressableOpacity'
import { Text, type TextProps } from '@/components/Text'

export interface PromptProps {
  onAllow: () => void
  onDontAllow: () => void
  /** Whether to show an arrow that points at "Allow". */
  showArrow?: boolean
}

export const useIsDark = () => useColorScheme() !== 'light'

/** Text for prompts that imitate the system's permission dialogs, in the font of these dialogs. */
export const PromptText = (props: TextProps) => <Text fontFamily="Roboto" selectable={false} {...props} />

type PromptButtonProps = Pick<PressableOpacityProps, 'onPress' | 'style'> & Omit<TextProps, 'onPress' | 'ref'>

export const PromptButton = ({ onPress, style, children, ...text }: PromptButtonProps) => (
  <PressableOpacity onPress={onPress} hitSlop={0} style={style}>
    <PromptText textAlign="center" {...text}>
      {children}
    </PromptText>
  </PressableOpacity>
)
