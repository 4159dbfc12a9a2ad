import type { ErrorBoundaryProps } from 'expo-router'
import { useEffect } from 'react'
import { Button, StyleSheet, Text, View } from 'react-native'
import { hideSplash } from '@/platform/launch/splash'
import { captureError } from '@/platform/services/errorService'

/**
 * Replaces the whole app after an error while rendering. It only uses components of React Native, because the app's own
 * components may have caused the error.
 */
export function ErrorScreen({ error, retry }: ErrorBoundaryProps) {
  useEffect(() => {
    captureError(error, { tags: { errorBoundary: true } })
    void hideSplash()
  }, [error])

  return (
    <View style={styles.screen}>
      <Text style={styles.message}>{error.message}</Text>
      <Button title="Retry" onPress={retry} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, backgroundColor: '#171717' },
  message: { color: 'white', fontSize: 16 },
})
