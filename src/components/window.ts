import { useEffect, useState } from 'react'
import { Dimensions, Keyboard, Platform, useWindowDimensions } from 'react-native'
import { SCREEN_PADDING } from '@/state/appConstants'
import { getDeviceUIOrientation } from '@/state/platformFacts'

/** The window size at launch. Unlike `getOrientation`, it doesn't change when the phone is rotated. */
export const windowDimensions = (({ width, height }) => ({ width, height }))(Dimensions.get('window'))

export const getOrientation = () => (getDeviceUIOrientation() === 'landscape' ? 'horizontal' : 'vertical')

export function useIsLandscape() {
  const { width, height } = useWindowDimensions()
  return width > height
}

const READABLE_WIDTH = 600

/**
 * Horizontal padding that keeps text, lists and buttons from becoming too wide. `part` is the fraction of the window's
 * width that is available to them.
 */
export function useSidePadding(part = 1) {
  return Math.max(SCREEN_PADDING, (useWindowDimensions().width * part - READABLE_WIDTH) / 2)
}

/** The iPhone X was the first iPhone with a screen at least 812 points high. */
export function isiPhoneXOrHigher() {
  const { width, height } = Dimensions.get('window')
  return Platform.OS === 'ios' && !Platform.isPad && Math.max(width, height) >= 812
}

/**
 * Returns the height of the on-screen keyboard, or 0 while it is hidden. By default the height changes after the
 * keyboard has moved. With "Will" it changes before the keyboard moves, which only works on iOS.
 */
export function useKeyboardHeight(phase: 'Will' | 'Did' = 'Did') {
  const [height, setHeight] = useState(0)
  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener(`keyboard${phase}Show`, (event) => setHeight(event.endCoordinates.height)),
      Keyboard.addListener(`keyboard${phase}Hide`, () => setHeight(0)),
    ]
    return () => {
      for (const subscription of subscriptions) subscription.remove()
    }
  }, [phase])
  return height
}
