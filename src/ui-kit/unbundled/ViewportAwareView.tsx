import { useEffect, useEffectEvent, useRef } from 'react'
import { useWindowDimensions, View, type ViewProps } from 'react-native'

/** React Native doesn't report when a view becomes visible, so the view checks its position at this interval. */
const CHECK_INTERVAL_MS = 250

type Props = ViewProps & {
  onEnterViewport?: () => void
  onLeaveViewport?: () => void
  includePartialVisibility?: boolean
}

export function ViewportAwareView({
  onEnterViewport,
  onLeaveViewport,
  includePartialVisibility = false,
  ...props
}: Props) {
  const view = useRef<View>(null)
  const isInside = useRef(false)
  const { width, height } = useWindowDimensions()

  const look = useEffectEvent(() => {
    view.current?.measureInWindow((left, top, ownWidth, ownHeight) => {
      const right = left + ownWidth
      const bottom = top + ownHeight
      const isPartlySeen = right > 0 && bottom > 0 && left < width && top < height
      const isWhole = left >= 0 && top >= 0 && right <= width && bottom <= height
      const isSeen = isPartlySeen && (isWhole || includePartialVisibility)
      if (isSeen === isInside.current) return
      isInside.current = isSeen
      if (isSeen) onEnterViewport?.()
      else onLeaveViewport?.()
    })
  })

  useEffect(() => {
    const timer = setInterval(look, CHECK_INTERVAL_MS)
    return () => clearInterval(timer)
  }, [])

  return <View ref={view} collapsable={false} {...props} />
}
