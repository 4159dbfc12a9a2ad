import type { Accounts } from './accounts'
import type { Outbox } from './outbox'

/** As the app tells whoever asks for one. */
const lifeInMs = 60 * 60 * 1000

interface Needs {
  accounts: Accounts
  outbox: Outbox
  now: () => Date
  url: string
}

/** The mails for viewers who forgot their password, which the sign-in emulator doesn't send. */
export function createPasswordResets({ accounts, outbox, now, url }: Needs) {
  // Like the emulator's own codes they end with the service.
  const expiries = new Map<string, number>()
  const isOpen = (code = '') => (expiries.get(code) ?? 0) > now().getTime()
  return {
    isOpen,
    send: async (email: string) => {
      const code = await accounts.createResetCode(email)
      outbox.send({
        to: email,
        subject: 'Choose a new password',
        text: `Open this link within an hour to choose a new password:\n${url}/reset-password?code=${encodeURIComponent(code)}`,
      })
      expiries.set(code, now().getTime() + lifeInMs)
    },
    /** Uses the code up; false when it is unknown, used or too old. */
    finish: async (code = '', password: string) => {
      if (!isOpen(code)) return false
      expiries.delete(code)
      return accounts.setPassword(code, password)
    },
  }
}
export type PasswordResets = ReturnType<typeof createPasswordResets>
