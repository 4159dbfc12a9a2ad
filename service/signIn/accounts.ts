import type { Emulator } from './emulator'

export interface Account {
  localId: string
  email?: string
  providerUserInfo?: unknown[]
}

const customTokenAudience =
  'https://identitytoolkit.googleapis.com/google.identity.identitytoolkit.v1.IdentityToolkit'

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url')

/** Finds, changes and deletes accounts in the sign-in emulator. */
export function createAccounts(emulator: Omit<Emulator, 'close'>, projectId: string) {
  const { url, whenReady, scheduleSave } = emulator
  const asOwner = { authorization: 'Bearer owner' }
  const call = async (path: string, body?: object, headers = {}) => {
    await whenReady()
    const send = () =>
      fetch(`${url}/${path}`, {
        method: body ? 'POST' : 'DELETE',
        headers: { 'content-type': 'application/json', ...headers, ...emulator.headers },
        body: body && JSON.stringify(body),
      })
    // Retry once: the emulator may have closed the idle connection just as this request was sent.
    const response = await send().catch(send)
    return response.ok ? ((await response.json()) as { users?: Account[]; oobCode?: string }) : undefined
  }
  const api = 'identitytoolkit.googleapis.com/v1'
  const projectApi = `${api}/projects/${projectId}`
  const find = async (query: object) =>
    (await call(`${projectApi}/accounts:lookup`, query, asOwner))?.users?.[0]
  return {
    projectId,
    /** Returns undefined if the account was deleted or disabled, or if its tokens were revoked. */
    findByToken: async (idToken: string) =>
      (await call(`${api}/accounts:lookup?key=local`, { idToken }))?.users?.[0],
    findById: (id: string) => find({ localId: [id] }),
    findByEmail: (email: string) => find({ email: [email] }),
    /**
     * Returns a token for signing in as any viewer. It is unsigned, because the emulator checks no signatures. If no
     * account has this id, signing in creates one.
     */
    createCustomToken: (uid: string) => {
      const iat = Math.floor(Date.now() / 1000)
      const payload = { aud: customTokenAudience, iat, exp: iat + 3600, uid }
      return `${encode({ alg: 'none', typ: 'JWT' })}.${encode(payload)}.`
    },
    createResetCode: async (email: string) => {
      const query = { requestType: 'PASSWORD_RESET', email, returnOobLink: true }
      const code = (await call(`${projectApi}/accounts:sendOobCode`, query, asOwner))?.oobCode
      if (!code) throw new Error('The sign-in emulator returned no code for a password reset.')
      return code
    },
    /** Returns false if the emulator rejects the code. */
    setPassword: async (oobCode: string, newPassword: string) => {
      const response = await call(`${api}/accounts:resetPassword?key=local`, { oobCode, newPassword })
      scheduleSave()
      return Boolean(response)
    },
    delete: async (localIds: string[]) => {
      const response = await call(`${projectApi}/accounts:batchDelete`, { localIds, force: true }, asOwner)
      if (!response) throw new Error("The sign-in emulator didn't delete the accounts.")
      scheduleSave()
    },
    deleteAll: async () => {
      await call(`emulator/v1/projects/${projectId}/accounts`, undefined, asOwner)
      scheduleSave()
    },
  }
}
export type Accounts = ReturnType<typeof createAccounts>

export const isAnonymous = (account: Account) => !account.email && !account.providerUserInfo?.length
