import type { ToastConfig } from 'react-native-toast-message'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'

const line = { color: 'white', textAlign: 'center', fontSize: 14 } as const

/** "info" is a band at the top of the screen; other types look as the toast host draws them. */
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
        <Text {...line} weight="bold">
          {text1}
        </Text>
      ) : null}
      {text2 ? <Text {...line}>{text2}</Text> : null}
    </Box>
  ),
}
