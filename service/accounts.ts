import type { Emulator } from './emulator'

export interface Account {
  localId: string
  email?: string
  providerUserInfo?: unknown[]
}

const customTokenAudience =
  'https://identitytoolkit.googleapis.com/google.identity.identitytoolkit.v1.IdentityToolkit'

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url')

/** Talks to the sign-in emulator, and tells when it has changed accounts. */
export function createAccounts(emulator: Omit<Emulator, 'close'>, projectId: string) {
  const { url, ready, noteChange } = emulator
  const asOwner = { authorization: 'Bearer owner' }
  const call = async (path: string, body?: object, headers = {}) => {
    await ready()
    const ask = () =>
      fetch(`${url}/${path}`, {
        method: body ? 'POST' : 'DELETE',
        headers: { 'content-type': 'application/json', ...headers, ...emulator.headers },
        body: body && JSON.stringify(body),
      })
    // The emulator may have closed the kept connection at that very moment; a new one takes the question.
    const response = await ask().catch(ask)
    return response.ok ? ((await response.json()) as { users?: Account[]; oobCode?: string }) : undefined
  }
  const toolkit = 'identitytoolkit.googleapis.com/v1'
  const ofProject = `${toolkit}/projects/${projectId}`
  const find = async (query: object) =>
    (await call(`${ofProject}/accounts:lookup`, query, asOwner))?.users?.[0]
  return {
    projectId,
    /** The account that a token was issued for, unless it is gone, blocked or signed out everywhere. */
    ofToken: async (idToken: string) =>
      (await call(`${toolkit}/accounts:lookup?key=local`, { idToken }))?.users?.[0],
    withId: (id: string) => find({ localId: [id] }),
    withEmail: (email: string) => find({ email: [email] }),
    /** The emulator takes unsigned ones, and makes an account for an id that it doesn't know. */
    customTokenFor: (uid: string) => {
      const iat = Math.floor(Date.now() / 1000)
      const payload = { aud: customTokenAudience, iat, exp: iat + 3600, uid }
      return `${encode({ alg: 'none', typ: 'JWT' })}.${encode(payload)}.`
    },
    createResetCode: async (email: string) => {
      const query = { requestType: 'PASSWORD_RESET', email, returnOobLink: true }
      const code = (await call(`${ofProject}/accounts:sendOobCode`, query, asOwner))?.oobCode
      if (!code) throw new Error('The sign-in emulator gave no code for a new password.')
      return code
    },
    /** False when the emulator doesn't take the code. */
    setPassword: async (oobCode: string, newPassword: string) => {
      const isDone = await call(`${toolkit}/accounts:resetPassword?key=local`, { oobCode, newPassword })
      noteChange()
      return Boolean(isDone)
    },
    delete: async (localIds: string[]) => {
      const isDone = await call(`${ofProject}/accounts:batchDelete`, { localIds, force: true }, asOwner)
      if (!isDone) throw new Error('The sign-in emulator refused to delete accounts.')
      noteChange()
    },
    deleteAll: async () => {
      await call(`emulator/v1/projects/${projectId}/accounts`, undefined, asOwner)
      noteChange()
    },
  }
}
export type Accounts = ReturnType<typeof createAccounts>

export const isAnonymous = (account: Account) => !account.email && !account.providerUserInfo?.length
