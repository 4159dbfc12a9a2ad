import {
  type InAppMessage,
  inAppConsume,
  trackInAppClick,
  trackInAppClose,
  trackInAppOpen,
} from '@/modules/crm'

/** A message on screen, which tells the CRM what becomes of it: all in order, and only until it is closed. */
export function openMessage(
  userId: string,
  { messageId, campaignId, saveToInbox = false, content }: InAppMessage,
) {
  const subject = { userId, messageId, campaignId: campaignId || undefined }
  let lastCall: Promise<unknown> = Promise.resolve()
  const tell = (call: () => Promise<unknown>) => {
    lastCall = lastCall.then(call)
  }
  let isRendered = false
  let isClosed = false

  return {
    messageId,
    html: content.html,
    isClosed: () => isClosed,
    markRendered() {
      if (isRendered || isClosed) return
      isRendered = true
      tell(() => trackInAppOpen(subject))
    },
    markClicked: (url: string) => tell(() => trackInAppClick(subject, url)),
    markClosed() {
      isClosed = true
      tell(() => trackInAppClose(subject, saveToInbox))
      tell(() => inAppConsume(subject, saveToInbox))
    },
  }
}
export type OpenMessage = ReturnType<typeof openMessage>
