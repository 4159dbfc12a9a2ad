import { user } from '@/contract/database/users'
import { HttpError } from '../http/httpError'
import type { Service, Viewer } from '../service'

interface IdToken {
  iss?: string
  aud?: string
  sub?: string
  exp?: number
  firebase?: object
}

const MAX_CACHED_VIEWERS = 10_000

function readPayload(token: string): IdToken {
  try {
    return JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()) ?? {}
  } catch {
    return {}
  }
}

async function verify({ accounts, database }: Service, token: string, payload: IdToken): Promise<Viewer> {
  // The emulator's tokens have no signature to check, so ask the emulator whether it issued this one.
  const account = await accounts.findByToken(token)
  if (!account || account.localId !== payload.sub) throw new HttpError(401, 'The ID token has no account.')
  const { localId: id, email } = account
  await database.insert(user).values({ id, email }).onConflictDoNothing()
  return { id, email }
}

/** Finds the viewer by the ID token of a request. Nothing else in a request proves who sent it. */
export async function authenticate(service: Service, authorization: string | undefined): Promise<Viewer> {
  const token = authorization?.match(/^Bearer (\S+)$/i)?.[1]
  if (!token) throw new HttpError(401, 'An ID token is required.')
  const payload = readPayload(token)
  const { projectId } = service.accounts
  if (payload.iss !== `https://securetoken.google.com/${projectId}` || payload.aud !== projectId) {
    throw new HttpError(401, 'The ID token belongs to another project.')
  }
  // Use the real time instead of `service.now()`, which tests can change. The app also renews tokens by the real time.
  if (!payload.sub || !payload.exp || payload.exp * 1000 <= Date.now()) {
    throw new HttpError(401, 'The ID token has expired.')
  }
  // All of the emulator's tokens have this claim. The emulator fails if it is missing.
  if (!payload.firebase) throw new HttpError(401, 'The ID token was not issued by the sign-in emulator.')

  const { viewers, deletions } = service
  deletions.rejectDeleted(payload.sub)
  let viewer = viewers.get(token)
  if (!viewer) {
    if (viewers.size >= MAX_CACHED_VIEWERS) viewers.clear()
    viewer = verify(service, token, payload)
    viewers.set(token, viewer)
    viewer.catch(() => viewers.delete(token))
  }
  return viewer
}
