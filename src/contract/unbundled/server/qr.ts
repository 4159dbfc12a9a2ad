import { z } from 'zod'
import { c } from '../../builder'
import { responses } from '../responses'

const session = z.object({ qrSessionId: z.string() })

/** A session is shown as a QR code, asked for its status, and marked successful for the user who read the code. */
export const qrRouter = c.router(
  {
    generateNewSession: {
      summary: 'Create and return new QR session',
      method: 'GET',
      path: '/generate-new-session',
      responses: responses.untypedOrFailed,
    },
    getSessionStatus: {
      summary: 'Get status of QR session',
      method: 'GET',
      path: '/get-session-status',
      query: () => session,
      responses: responses.untypedOrFailed,
    },
    markSessionAsSuccessful: {
      summary: 'Mark QR session as successful',
      method: 'PUT',
      path: '/mark-session-as-successful',
      body: () => session.extend({ userId: z.string() }),
      responses: responses.untypedOrFailed,
    },
    generateQRCode: {
      summary: 'Generate QR code as data URL',
      method: 'GET',
      path: '/generate-qr-code',
      query: () => z.object({ data: z.string(), size: z.coerce.number<number>().optional() }),
      responses: responses.untypedOrFailed,
    },
  },
  { pathPrefix: '/qr' },
)
