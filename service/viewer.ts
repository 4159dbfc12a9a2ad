import { user } from '@/contract/database/users'
import { Refusal } from './refusal'
import type { Service, Viewer } from './service'

interface IdToken {
  iss?: string
  aud?: string
  sub?: string
  exp?: number
}

function readPayload(token: string): IdToken {
  try {
    return JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()) ?? {}
  } catch {
    return {}
  }
}

async function verify({ accounts, database }: Service, token: string, payload: IdToken): Promise<Viewer> {
  // The emulator doesn't sign its tokens: it is asked instead whether it knows the account.
  const account = await accounts.ofToken(token)
  if (!account || account.localId !== payload.sub) throw new Refusal(401, 'The ID token names no account.')
  const { localId: id, email } = account
  await database.insert(user).values({ id, email }).onConflictDoNothing()
  return { id, email }
}

/** The only place that says who calls. */
export async function findViewer(service: Service, authorization: string | undefined): Promise<Viewer> {
  const token = authorization?.match(/^Bearer (\S+)$/i)?.[1]
  if (!token) throw new Refusal(401, 'An ID token is needed.')
  const payload = readPayload(token)
  const { projectId } = service.accounts
  if (payload.iss !== `https://securetoken.google.com/${projectId}` || payload.aud !== projectId) {
    throw new Refusal(401, 'The ID token belongs to another project.')
  }
  // The real clock, not the one that tests move: the app renews its tokens by real time.
  if (!payload.sub || !payload.exp || payload.exp * 1000 <= Date.now()) {
    throw new Refusal(401, 'The ID token has expired.')
  }

  const { viewers, farewell } = service
  farewell.refuseGone(payload.sub)
  let viewer = viewers.get(token)
  if (!viewer) {
    if (viewers.size >= 10_000) viewers.clear()
    viewer = verify(service, token, payload)
    viewers.set(token, viewer)
    viewer.catch(() => viewers.delete(token))
  }
  return viewer
}
