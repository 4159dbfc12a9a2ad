import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { type DigestAlgorithm, digest } from '@/platform/device/digest'
import { addPartnerParameter, hasAttribution } from '@/platform/services/attribution'
import { mayMeasure } from './mayMeasure'

type PartnerParams = Record<string, string | null | undefined>

interface HashOptions {
  algorithm?: DigestAlgorithm
}

export const hashString = ({ rawString, algorithm = 'sha256' }: HashOptions & { rawString: string }) =>
  digest(rawString.trim().toLowerCase(), algorithm)

async function hashParams(params: PartnerParams, options?: HashOptions) {
  const hashed = Object.entries(params).map(async ([key, value]) => [
    key,
    typeof value === 'string' ? await hashString({ rawString: value, ...options }) : undefined,
  ])
  return Object.fromEntries(await Promise.all(hashed)) as PartnerParams
}

function setAdjustGlobalPartnerParams(params: PartnerParams) {
  // The viewer may have changed their mind while the facts were on their way.
  if (!mayMeasure()) return
  for (const [key, value] of Object.entries(params)) {
    if (typeof value === 'string') addPartnerParameter(key, value)
  }
  trackInfo('adjust-global_partner_params-set', { params })
}

/** Tells the advertising partners of the viewer: in digests, unless the options are null. */
export async function setGlobalPartnerParams(params: PartnerParams, options: HashOptions | null = {}) {
  if (!hasAttribution()) return
  setAdjustGlobalPartnerParams(options ? await hashParams(params, options) : params)
}

const withoutSpaces = (text: unknown) => (typeof text === 'string' ? text.replace(/\s/g, '') : undefined)

async function setPlace() {
  const answer = await api.v3.user.getGeolocation.query()
  if (answer.status !== 200) return
  const { ip, countryCode, city, postalCode, regionCode } = answer.body.geo
  const place = await hashParams({
    country: countryCode,
    ct: withoutSpaces(city),
    zp: postalCode,
    st: withoutSpaces(regionCode),
  })
  setAdjustGlobalPartnerParams({ ...place, ip })
}

export interface AttributedUser {
  userId: string
  userEmail: string | null
}

export async function fetchAndSetInitialPartnerParams({ userId, userEmail }: AttributedUser) {
  const report = (error: unknown) =>
    sendErrorToSentry({
      name: 'AdjustSetPartnerParamsError',
      error,
      context: { extra: { message: 'failed to set partner params' } },
    })
  setAdjustGlobalPartnerParams({ external_id: userId })
  if (userEmail) setGlobalPartnerParams({ em: userEmail }).catch(report)
  await setPlace().catch(report)
}

export const constructFBCLID = (clickId: string, time: number, index = 1) => `fb.${index}.${time}.${clickId}`

export async function fetchAndSetFacebookPartnerParams(adId: string) {
  const answer = await api.v3.user.getFacebookIds.query({ query: { adId } })
  if (answer.status !== 200 || !answer.body.fbIds) return
  const { fbclid, fbpid } = answer.body.fbIds
  setAdjustGlobalPartnerParams({
    fb_clid: typeof fbclid === 'string' ? constructFBCLID(fbclid, Date.now()) : undefined,
    fb_pid: fbpid,
  })
}
