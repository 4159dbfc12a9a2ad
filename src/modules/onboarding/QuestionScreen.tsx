import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors } from '@/components/colors'
import { SafeAreaView } from '@/components/SafeAreaView'
import { CONTENT_WIDTH } from './deviceShape'

interface QuestionScreenProps {
  extraTopInset?: number
  children: ReactNode
}

/** Provides the background and margins for the onboarding screens that ask a question. */
export const QuestionScreen = ({ extraTopInset, children }: QuestionScreenProps) => (
  <View style={styles.screen}>
    <SafeAreaView edges={['top', 'bottom']} extraTopInset={extraTopInset} style={styles.content}>
      {children}
    </SafeAreaView>
  </View>
)

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', backgroundColor: colors.dark.backgroundAlt.primary },
  content: { flex: 1, width: CONTENT_WIDTH, paddingHorizontal: 24, justifyContent: 'space-between' },
})
