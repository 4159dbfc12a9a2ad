import type { Emulator } from './emulator'

export interface Account {
  localId: string
  email?: string
  providerUserInfo?: unknown[]
}

interface EmulatorResponse {
  users?: Account[]
  oobCode?: string
}

const customTokenAudience =
  'https://identitytoolkit.googleapis.com/google.identity.identitytoolkit.v1.IdentityToolkit'

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url')

/** Finds, changes and deletes accounts in the sign-in emulator. */
export function createAccounts(emulator: Omit<Emulator, 'close'>, projectId: string) {
  const { url, whenReady, scheduleSave } = emulator
  /**
   * Returns 'refused' if the emulator doesn't accept the token or code in the request. Throws if the emulator fails, which
   * doesn't mean that the token or code is invalid.
   */
  const call = async (path: string, body?: object, headers = {}): Promise<EmulatorResponse | 'refused'> => {
    await whenReady()
    const send = () =>
      fetch(`${url}/${path}`, {
        method: body ? 'POST' : 'DELETE',
        headers: { 'content-type': 'application/json', ...headers, ...emulator.headers },
        body: body && JSON.stringify(body),
      })
    // Retry once: the emulator may have closed the idle connection just as this request was sent.
    const response = await send().catch(send)
    if (response.status === 400) return 'refused'
    if (!response.ok) throw new Error(`The sign-in emulator responded with status ${response.status}.`)
    return response.json()
  }
  const callAsOwner = async (path: string, body?: object) => {
    const response = await call(path, body, { authorization: 'Bearer owner' })
    if (response === 'refused') throw new Error(`The sign-in emulator refused a request to ${path}.`)
    return response
  }
  const api = 'identitytoolkit.googleapis.com/v1'
  const projectApi = `${api}/projects/${projectId}`
  const find = async (query: object) => (await callAsOwner(`${projectApi}/accounts:lookup`, query)).users?.[0]
  return {
    projectId,
    /** Returns undefined if the account was deleted or disabled, or if its tokens were revoked. */
    findByToken: async (idToken: string) => {
      const response = await call(`${api}/accounts:lookup?key=local`, { idToken })
      return response === 'refused' ? undefined : response.users?.[0]
    },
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
      const { oobCode } = await callAsOwner(`${projectApi}/accounts:sendOobCode`, query)
      if (!oobCode) throw new Error('The sign-in emulator returned no code for a password reset.')
      return oobCode
    },
    /** Returns false if the emulator rejects the code. */
    setPassword: async (oobCode: string, newPassword: string) => {
      const response = await call(`${api}/accounts:resetPassword?key=local`, { oobCode, newPassword })
      scheduleSave()
      return response !== 'refused'
    },
    delete: async (localIds: string[]) => {
      await callAsOwner(`${projectApi}/accounts:batchDelete`, { localIds, force: true })
      scheduleSave()
    },
    deleteAll: async () => {
      await callAsOwner(`emulator/v1/projects/${projectId}/accounts`)
      scheduleSave()
    },
  }
}
export type Accounts = ReturnType<typeof createAccounts>

export const isAnonymous = (account: Account) => !account.email && !account.providerUserInfo?.length
