import { Tabs } from 'expo-router/js-tabs'
import { type ColorValue, useWindowDimensions } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { trackInfo } from '@/analytics/trackInfo'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { SearchTabIcon } from '@/components/SearchTabIcon'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { withFallback } from '@/platform/ui/fonts'
import { FONT_FAMILY } from '@/state/appConstants'
import { runtimeEnvVariables } from '@/state/configuration'
import { isIos, isWeb } from '@/state/platformFacts'
import { useTranslation } from '@/texts/useTranslation'
import { QuickTabBar } from './QuickTabBar'
import { GiftGlyph, TelevisionGlyph } from './TabGlyphs'

interface TabIconProps {
  focused: boolean
  color: ColorValue
}

const { tabIcon, background, grey } = colors.dark
/** Height of a tab's label, including the lower parts of letters such as g and p. */
const LABEL_HEIGHT = 14

/**
 * Tracks a press of a tab. The event contains the tab's name up to the first hyphen, for example "for" instead of
 * "for-you".
 */
const trackPress = ({ target }: { target?: string }) =>
  trackInfo('tab-clicked', { screen: target?.split('-')[0] })

export function TabLayout() {
  const { t } = useTranslation()
  const { bottom, left, right } = useSafeAreaInsets()
  const labelGrowth = LABEL_HEIGHT * (useWindowDimensions().fontScale - 1)
  const { isVariant: hasForYou } = useSafeABTest('testForYouPage')

  return (
    <Tabs
      // In browsers, back navigation opens the previously visited tab, like the browser's own back button.
      backBehavior={isWeb ? 'fullHistory' : undefined}
      tabBar={(props) => <QuickTabBar {...props} />}
      screenListeners={{ tabPress: trackPress }}
      screenOptions={{
        headerShown: false,
        // By default, the label is beside the icon in wide windows, and touches it.
        tabBarLabelPosition: 'below-icon',
        tabBarActiveTintColor: tabIcon.active,
        tabBarInactiveTintColor: tabIcon.inactive,
        tabBarLabelStyle: {
          fontFamily: withFallback(FONT_FAMILY.SemiBold),
          lineHeight: LABEL_HEIGHT,
          // With five tabs the buttons are narrow, so let long labels extend a little beyond them.
          marginHorizontal: -8,
          maxWidth: '127%',
        },
        tabBarStyle: {
          // Let the height follow the content, because browsers don't report their font scale.
          ...(isWeb && { height: 'auto' }),
          minHeight: (isIos ? 76 : 54 + bottom) + labelGrowth,
          // Keep the labels of the outer tabs away from the window's edge.
          paddingHorizontal: Math.max(8, left, right),
          backgroundColor: background,
          borderTopWidth: 1,
          borderTopColor: grey.normal,
        },
        sceneStyle: { backgroundColor: background },
      }}
    >
      <Tabs.Screen
        name="index"
        options={{
          title: t('home'),
          tabBarIcon: ({ focused, color }: TabIconProps) => (
            <Icon name={focused ? 'home' : 'home-outline'} color={color} />
          ),
        }}
      />
      <Tabs.Screen
        name="for-you"
        options={{
          title: t('for-you'),
          // `null` hides the tab's button, but the route still exists.
          href: hasForYou ? undefined : null,
          tabBarIcon: ({ color }: TabIconProps) => <TelevisionGlyph color={color} />,
        }}
      />
      <Tabs.Screen
        name="search"
        options={{
          title: t('search:search'),
          tabBarIcon: (icon: TabIconProps) => <SearchTabIcon {...icon} />,
        }}
      />
      <Tabs.Screen
        name="rewards"
        redirect={runtimeEnvVariables.appName !== 'morvelatv'}
        options={{
          title: t('rewards'),
          tabBarIcon: ({ focused, color }: TabIconProps) => <GiftGlyph focused={focused} color={color} />,
        }}
      />
      <Tabs.Screen
        name="more"
        options={{
          title: t('more'),
          tabBarIcon: ({ color }: TabIconProps) => <Icon family="Feather" name="menu" color={color} />,
        }}
      />
    </Tabs>
  )
}
