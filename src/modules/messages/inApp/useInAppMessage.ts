import { useEffect, useRef, useState } from 'react'
import { useAppModal } from '@/components/modals'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { fetchInAppMessages } from '@/modules/crm'
import { setIsIterableInAppMessageVisible } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { type OpenMessage, openMessage } from './openMessage'

/** Returns the viewer's first unread message. The messages are fetched at launch and after each return to the app. */
export function useInAppMessage(userId: string) {
  const [message, setMessage] = useState<OpenMessage>()
  const isFetching = useRef(false)
  /** Ids of messages that the viewer has closed. For a short time, the CRM still returns them as unread. */
  const closedIds = useRef(new Set<string>()).current

  async function fetchMessage() {
    if (isFetching.current) return
    isFetching.current = true
    const messages = await fetchInAppMessages(userId)
    isFetching.current = false
    const next = messages.find(({ read, messageId }) => !read && !closedIds.has(messageId))
    setMessage((current) => {
      if (current && current.messageId === next?.messageId) return current
      return next && openMessage(userId, next)
    })
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only at mount
  useEffect(() => void fetchMessage(), [])
  useReturnToForeground(fetchMessage)

  const isOpen = useAppModal(message !== undefined)
  const markShown = () => void store.dispatch(setIsIterableInAppMessageVisible(true))
  useEffect(() => {
    if (isOpen) return () => void store.dispatch(setIsIterableInAppMessageVisible(false))
  }, [isOpen])

  function close(closed: OpenMessage) {
    if (closed.isClosed()) return
    closed.markClosed()
    closedIds.add(closed.messageId)
    setMessage(undefined)
  }

  return { message: isOpen ? message : undefined, markShown, close }
}
