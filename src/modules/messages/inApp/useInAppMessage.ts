import { useEffect, useRef, useState } from 'react'
import { useAppCover, useModalTurn } from '@/components/modals'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { fetchInAppMessages } from '@/modules/crm'
import { setIsIterableInAppMessageVisible } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { type OpenMessage, openMessage } from './openMessage'

/** The viewer's first unread message. It is asked for at the start and at each return to the app. */
export function useInAppMessage(userId: string) {
  const [message, setMessage] = useState<OpenMessage>()
  const isAsking = useRef(false)
  /** The CRM may not have heard of the close yet. */
  const closedIds = useRef(new Set<string>()).current

  async function ask() {
    if (isAsking.current) return
    isAsking.current = true
    const messages = await fetchInAppMessages(userId)
    isAsking.current = false
    const next = messages.find(({ read, messageId }) => !read && !closedIds.has(messageId))
    setMessage((current) => {
      if (current && current.messageId === next?.messageId) return current
      return next && openMessage(userId, next)
    })
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => void ask(), [])
  useReturnToForeground(ask)

  const isOpen = useModalTurn(message !== undefined)
  useAppCover(isOpen)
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
