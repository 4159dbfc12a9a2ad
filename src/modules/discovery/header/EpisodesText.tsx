import { Text } from '@/components/Text'
import { useTranslation } from '@/texts/useTranslation'

export function EpisodesText({ count }: { count: number }) {
  const { t } = useTranslation()
  return <Text size="sm">{t('ui:episodes_number', { number: count })}</Text>
}
