import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

type GroundProps = { isCovered: boolean; children: ReactNode }

/**
 * What sheets or prompts beside it cover. Android's screen reader would walk on through it; an iPhone's stays in a view
 * that is called modal.
 */
export const Ground = ({ isCovered, children }: GroundProps) => (
  <View
    // Else the view would come and go with its cover, and the system would take up all that is in it anew.
    collapsable={false}
    importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
    style={styles.fill}
  >
    {children}
  </View>
)

const styles = StyleSheet.create({ fill: { flex: 1 } })
