import { StyleSheet, View } from 'react-native'
import { CloseIcon } from './CloseIcon'

type RoundCloseIconProps = { top: number; right: number; onPress: () => void }

const glyphSize = 26
const rim = 4

/** A close button on a dark disc, so that it is visible on any content. */
export const RoundCloseIcon = ({ top, right, onPress }: RoundCloseIconProps) => (
  <>
    <View style={[styles.disc, { top, right }]} />
    <CloseIcon top={top + rim} right={right + rim} onPress={onPress} />
  </>
)

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    width: glyphSize + 2 * rim,
    height: glyphSize + 2 * rim,
    borderRadius: glyphSize,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
})
