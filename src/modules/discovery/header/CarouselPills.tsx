import { StyleSheet, View } from 'react-native'
import { colors } from '@/components/colors'
import { PressableOpacity } from '@/components/PressableOpacity'
import type { DiscoverySeries } from '@/contract/records/series'

interface CarouselPillsProps {
  pills: DiscoverySeries[]
  currentIndex: number
  onPillClicked: (index: number) => void
}

export function CarouselPills({ pills, currentIndex, onPillClicked }: CarouselPillsProps) {
  return (
    <View role="tablist" style={styles.row}>
      {pills.map(({ id, title }, index) => (
        <PressableOpacity
          key={id}
          role="tab"
          aria-label={title}
          aria-selected={index === currentIndex}
          hitSlop={{ top: 5, bottom: 5, left: 1, right: 1 }}
          onPress={() => onPillClicked(index)}
        >
          <View style={[styles.pill, index !== currentIndex && styles.faint]} />
        </PressableOpacity>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    bottom: 5,
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 8,
  },
  pill: { width: 15, height: 4, borderRadius: 2, backgroundColor: colors.dark.white },
  faint: { opacity: 0.4 },
})
