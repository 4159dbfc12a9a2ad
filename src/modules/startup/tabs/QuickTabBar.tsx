import { BottomTabBar, type BottomTabBarProps } from 'expo-router/js-tabs'
import { useState } from 'react'

/**
 * A tab bar that highlights a pressed tab immediately. The default one waits until the tab's screen is rendered, which
 * takes almost a second on slow phones.
 */
export function QuickTabBar({ state, navigation, ...props }: BottomTabBarProps) {
  const [pressed, setPressed] = useState<string>()
  const index = state.routes.findIndex(({ name }) => name === pressed)

  const dispatch: typeof navigation.dispatch = (action) => {
    if (typeof action === 'function') return navigation.dispatch(action)
    setPressed((action.payload as { name?: string } | undefined)?.name)
    requestAnimationFrame(() =>
      setTimeout(() => {
        navigation.dispatch(action)
        setPressed(undefined)
      }),
    )
  }

  return (
    <BottomTabBar
      {...props}
      state={index < 0 ? state : { ...state, index }}
      navigation={{ ...navigation, dispatch }}
    />
  )
}
