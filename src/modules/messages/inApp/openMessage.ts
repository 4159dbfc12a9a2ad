import {
  type InAppMessage,
  inAppConsume,
  trackInAppClick,
  trackInAppClose,
  trackInAppOpen,
} from '@/modules/crm'

/**
 * Creates the state of a message that is shown. Reports to the CRM when the message is opened, clicked, closed and
 * consumed. Each report waits for the previous one, so that they arrive in order.
 */
export function openMessage(
  userId: string,
  { messageId, campaignId, saveToInbox = false, content }: InAppMessage,
) {
  const subject = { userId, messageId, campaignId: campaignId || undefined }
  let lastReport: Promise<unknown> = Promise.resolve()
  const report = (send: () => Promise<unknown>) => {
    lastReport = lastReport.then(send)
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
      report(() => trackInAppOpen(subject))
    },
    markClicked: (url: string) => report(() => trackInAppClick(subject, url)),
    markClosed() {
      isClosed = true
      report(() => trackInAppClose(subject, saveToInbox))
      report(() => inAppConsume(subject, saveToInbox))
    },
  }
}
export type OpenMessage = ReturnType<typeof openMessage>
