/*
 * Declares the routes for creating a QR session, drawing a code, polling the session and marking
 * it successful. The session id ties the steps together: polling sends it in the query, and
 * marking sends it in the body with the user's id.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { responses } from '../responses'

const session = z.object({ qrSessionId: z.string() })

/** Sign-in by QR code: a device shows the code of a session and polls its status until the user has scanned it. */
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
      // `data` is any text and isn't tied to a session here. The optional `size` is coerced from
      // query text, so '256' becomes 256.
      query: () => z.object({ data: z.string(), size: z.coerce.number<number>().optional() }),
      responses: responses.untypedOrFailed,
    },
  },
  { pathPrefix: '/qr' },
)
