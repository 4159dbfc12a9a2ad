import type { Outbox } from '../outbox'
import type { Accounts } from './accounts'

/** The app tells the viewer that the link expires in 1 hour. */
const LIFETIME_MS = 60 * 60 * 1000

interface Dependencies {
  accounts: Accounts
  outbox: Outbox
  now: () => Date
  url: string
}

/** Sends e-mails with which viewers can reset their password, and saves the new password. */
export function createPasswordResets({ accounts, outbox, now, url }: Dependencies) {
  // Expiry times by reset code. Not stored in a file, because a restart of the emulator invalidates all codes.
  const expiryTimes = new Map<string, number>()
  const isValidCode = (code = '') => (expiryTimes.get(code) ?? 0) > now().getTime()
  return {
    isValidCode,
    send: async (email: string) => {
      const code = await accounts.createResetCode(email)
      outbox.send({
        to: email,
        subject: 'Choose a new password',
        text: `Open this link within an hour to choose a new password:\n${url}/reset-password?code=${encodeURIComponent(code)}`,
      })
      expiryTimes.set(code, now().getTime() + LIFETIME_MS)
    },
    /** Returns false if the code is unknown, already used or expired. */
    setPassword: async (code = '', password: string) => {
      if (!isValidCode(code)) return false
      const isChanged = await accounts.setPassword(code, password)
      expiryTimes.delete(code)
      return isChanged
    },
  }
}
export type PasswordResets = ReturnType<typeof createPasswordResets>
