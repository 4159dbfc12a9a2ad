import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

type CoverableContentProps = { isCovered: boolean; children: ReactNode }

/**
 * The part of a screen that its own sheets or prompts can cover. While it is covered, it is hidden from Android's
 * screen reader. On iOS the sheet's `accessibilityViewIsModal` does the same.
 */
export const CoverableContent = ({ isCovered, children }: CoverableContentProps) => (
  <View
    // Keeps the native view. React Native would otherwise remove it while the content isn't covered, and re-attach all
    // children whenever `isCovered` changes.
    collapsable={false}
    importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
    style={styles.fill}
  >
    {children}
  </View>
)

const styles = StyleSheet.create({ fill: { flex: 1 } })
