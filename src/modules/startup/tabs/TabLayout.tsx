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
/** Includes the descenders of g, j, p and y. */
const LABEL_HEIGHT = 14

/** Events contain a tab's name up to its first hyphen: "for" for "for-you". */
const trackPress = ({ target }: { target?: string }) =>
  trackInfo('tab-clicked', { screen: target?.split('-')[0] })

export function TabLayout() {
  const { t } = useTranslation()
  const { bottom, left, right } = useSafeAreaInsets()
  const labelGrowth = LABEL_HEIGHT * (useWindowDimensions().fontScale - 1)
  const { isVariant: hasForYou } = useSafeABTest('testForYouPage')

  return (
    <Tabs
      // Like the browser's back button: through the tabs in the order in which they were visited.
      backBehavior={isWeb ? 'fullHistory' : undefined}
      tabBar={(props) => <QuickTabBar {...props} />}
      screenListeners={{ tabPress: trackPress }}
      screenOptions={{
        headerShown: false,
        // By default wide windows show the label beside the icon, where the two would touch.
        tabBarLabelPosition: 'below-icon',
        tabBarActiveTintColor: tabIcon.active,
        tabBarInactiveTintColor: tabIcon.inactive,
        tabBarLabelStyle: {
          fontFamily: withFallback(FONT_FAMILY.SemiBold),
          lineHeight: LABEL_HEIGHT,
          // With five tabs, the longest labels need the button's padding and a little of the next one's.
          marginHorizontal: -8,
          maxWidth: '127%',
        },
        tabBarStyle: {
          // Browsers don't report their font scale.
          ...(isWeb && { height: 'auto' }),
          minHeight: (isIos ? 76 : 54 + bottom) + labelGrowth,
          // Keeps the outer labels away from the window's edge.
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
          // `null` hides the button but keeps the route.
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
