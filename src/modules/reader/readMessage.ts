import { isRecord } from '@/contract/readers'

export type PageMessage =
  | { action: 'goToEpisode'; number: number }
  | { action: 'close' | 'next' }
  | { action: 'sidebarToggle'; isOpen: unknown }

/** Parses a message from the reader's web page. Returns undefined if the message is unknown or malformed. */
export function readMessage(text: string): PageMessage | undefined {
  let message: unknown
  try {
    message = JSON.parse(text)
  } catch {
    return undefined
  }
  if (!isRecord(message)) return undefined
  const { action } = message
  const data = isRecord(message.data) ? message.data : {}
  switch (action) {
    case 'goToEpisode':
      return typeof data.number === 'number' ? { action, number: data.number } : undefined
    case 'close':
    case 'next':
      return { action }
    case 'sidebarToggle':
      return { action, isOpen: data.isOpen }
    default:
      return undefined
  }
}
