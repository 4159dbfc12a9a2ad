import { type RefObject, useEffect, useEffectEvent } from 'react'

/** Receives the strings that the page in a frame posts to the app. */
export function useFrameMessages(
  frame: RefObject<HTMLIFrameElement | null>,
  onMessage?: (text: string, origin: string) => void,
) {
  const handleMessage = useEffectEvent(({ source, data, origin }: MessageEvent) => {
    if (source === frame.current?.contentWindow && typeof data === 'string') onMessage?.(data, origin)
  })
  useEffect(() => {
    window.addEventListener('message', handleMessage)
    return () => window.removeEventListener('message', handleMessage)
  }, [])
}
