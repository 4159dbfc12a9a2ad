import { type ReactNode, useState } from 'react'
import { StyleSheet } from 'react-native'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'

type AccordionProps = {
  title: string
  /** Shown instead of the title. */
  titleComponent?: ReactNode
  isDefaultOpen?: boolean
  children: ReactNode
}

/** Only renders its children while it is expanded. */
export function Accordion({ title, titleComponent, isDefaultOpen = false, children }: AccordionProps) {
  const [isOpen, setIsOpen] = useState(isDefaultOpen)
  return (
    <Box borderRadius={8} overflow="hidden" backgroundColor={colors.dark.backgroundAlt.secondary}>
      <PressableOpacity
        onPress={() => setIsOpen(!isOpen)}
        hitSlop={0}
        aria-label={title}
        aria-expanded={isOpen}
        style={styles.header}
      >
        <Box flex={1}>{titleComponent ?? <Text selectable={false}>{title}</Text>}</Box>
        <Box width={36} alignItems="center">
          <Icon name="chevron-down" size={20} color={colors.dark.white} />
        </Box>
      </PressableOpacity>
      {isOpen && (
        <Box padding={8} backgroundColor={colors.dark.grey.normal}>
          {children}
        </Box>
      )}
    </Box>
  )
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingVertical: 8, paddingLeft: 12 },
})
