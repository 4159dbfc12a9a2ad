/*
 * Shows a label in a small pink box that is centred across its parent's direction.
 */
import { fontSizeTokensV2 } from './fonts'
import { Box, SizableText } from './primitives'
import { morvelaTokens, spaceTokens } from './tokens'

const { pink400, neutral100 } = morvelaTokens.color

/**
 * The explicit font size and line height replace those that `SizableText` takes from its `size`.
 */
export const Badge = ({ label }: { label: string }) => (
  <Box
    alignSelf="center"
    borderRadius={4}
    backgroundColor={pink400}
    paddingHorizontal={spaceTokens.$2}
    paddingVertical={2}
  >
    <SizableText color={neutral100} fontSize={fontSizeTokensV2.$xxs} lineHeight={16} fontWeight="600">
      {label}
    </SizableText>
  </Box>
)
