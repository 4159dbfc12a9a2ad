import type { ToastConfig } from 'react-native-toast-message'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'

const textStyle = { color: 'white', textAlign: 'center', fontSize: 14 } as const

/** Toasts of the type "info" are a bar at the top of the screen. All other types have the package's default look. */
export const toastConfig: ToastConfig = {
  info: ({ text1, text2 }) => (
    <Box
      width="100%"
      minHeight={150}
      paddingTop={70}
      paddingHorizontal={15}
      alignItems="center"
      backgroundColor="black"
    >
      {text1 ? (
        <Text {...textStyle} weight="bold">
          {text1}
        </Text>
      ) : null}
      {text2 ? <Text {...textStyle}>{text2}</Text> : null}
    </Box>
  ),
}
