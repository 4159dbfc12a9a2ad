import { LinearGradient } from 'expo-linear-gradient'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

export const TVBgGradient = ({ children }: { children: ReactNode }) => (
  <View style={styles.fill}>
    <LinearGradient
      colors={['#9450FB', '#EE00C5']}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 0 }}
      style={StyleSheet.absoluteFill}
    />
    <LinearGradient
      colors={['#2E0048', '#2E004800']}
      locations={[0, 0.7235]}
      style={StyleSheet.absoluteFill}
    />
    <View style={[StyleSheet.absoluteFill, styles.overlay]} />
    {children}
  </View>
)

const styles = StyleSheet.create({
  fill: { flex: 1 },
  overlay: { backgroundColor: 'rgba(17, 15, 20, 0.38)' },
})
