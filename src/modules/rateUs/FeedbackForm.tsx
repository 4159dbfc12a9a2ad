import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { BoxStack } from '@/components/BoxStack'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Text } from '@/components/Text'
import { TextInput } from '@/components/TextInput'
import { useTranslation } from '@/texts/useTranslation'

const LINES = 8

export function FeedbackForm({ onSubmit }: { onSubmit: (feedback: string) => void }) {
  const { t } = useTranslation()
  const [feedback, setFeedback] = useState('')
  return (
    <BoxStack space="md">
      <Text size="lg" weight="bold" textAlign="center" role="heading" paddingHorizontal={32}>
        {t('rate-us:feedback_title')}
      </Text>
      <TextInput
        autoFocus
        multiline
        numberOfLines={LINES}
        placeholder={t('rate-us:feedback_placeholder')}
        value={feedback}
        onChangeText={setFeedback}
        style={styles.input}
      />
      <Button text={t('ui:submit')} disabled={feedback === ''} onPress={() => onSubmit(feedback)} />
    </BoxStack>
  )
}

const styles = StyleSheet.create({
  input: {
    minHeight: 16 * LINES,
    borderColor: colors.dark.grey.normal,
    borderRadius: 6,
    paddingHorizontal: 12,
    textAlignVertical: 'top',
  },
})
