import { Box } from './Box'
import { LoadingSpinner } from './LoadingSpinner'

/** A spinner in the centre of its parent. */
export function Loader({ isVisible }: { isVisible: boolean }) {
  if (!isVisible) return null
  return (
    <Box
      position="absolute"
      top="50%"
      left="50%"
      width={100}
      height={100}
      marginLeft={-50}
      marginTop={-50}
      zIndex={1}
      alignItems="center"
      justifyContent="center"
    >
      <LoadingSpinner />
    </Box>
  )
}
