import { LinearGradient } from 'expo-linear-gradient'
import { StyleSheet, View } from 'react-native'
import { colors } from '@/components/colors'
import { Picture } from '@/components/Picture'
import { Text, type TextProps } from '@/components/Text'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'

interface PillProps {
  img?: number
  name: TextKey
}

const PILL_HEIGHT = 96
const { dark } = colors.dark.grey
const towardsRight = { start: { x: 0, y: 0 }, end: { x: 1, y: 0 } }

const Label = ({ name, textAlign }: Pick<PillProps, 'name'> & Pick<TextProps, 'textAlign'>) => {
  const { t } = useTranslation()
  return (
    <Text
      weight="semibold"
      fontSize={16}
      textAlign={textAlign}
      selectable={false}
      textShadowColor="#000"
      textShadowRadius={10}
    >
      {t(name)}
    </Text>
  )
}

export const PhonePill = ({ img, name }: PillProps) => (
  <View style={[styles.pill, styles.phone]}>
    {img !== undefined && <Picture source={img} contentFit="cover" style={StyleSheet.absoluteFill} />}
    <LinearGradient colors={['transparent', '#171717b3']} {...towardsRight} style={styles.shade} />
    <Label name={name} textAlign="center" />
  </View>
)

export const TabletPill = ({ img, name }: PillProps) => (
  <View style={[styles.pill, styles.tablet]}>
    {img !== undefined && (
      <>
        <Picture source={img} contentFit="cover" style={styles.rightPart} />
        <LinearGradient
          colors={[dark, `${dark}00`]}
          locations={[0, 0.8]}
          {...towardsRight}
          style={styles.rightPart}
        />
      </>
    )}
    <Label name={name} />
  </View>
)

const styles = StyleSheet.create({
  pill: {
    height: PILL_HEIGHT,
    borderRadius: PILL_HEIGHT / 2,
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: dark,
  },
  phone: { paddingHorizontal: 16 },
  tablet: { paddingLeft: 32 },
  shade: { position: 'absolute', top: 0, bottom: 0, left: 0, width: '180%' },
  rightPart: { position: 'absolute', top: 0, bottom: 0, left: '40%', right: 0 },
})
