import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { type DigestAlgorithm, digest } from '@/platform/device/digest'
import { addPartnerParameter, forgetViewerParameters, hasAttribution } from '@/platform/services/attribution'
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
  // The viewer may have withdrawn their consent while the parameters were prepared.
  if (!mayMeasure()) return
  for (const [key, value] of Object.entries(params)) {
    if (typeof value === 'string') addPartnerParameter(key, value)
  }
  trackInfo('adjust-global_partner_params-set', { params })
}

/** Sends parameters about the viewer to the advertising partners. The values are hashed unless `options` is null. */
export async function setGlobalPartnerParams(params: PartnerParams, options: HashOptions | null = {}) {
  if (!hasAttribution()) return
  setAdjustGlobalPartnerParams(options ? await hashParams(params, options) : params)
}

const withoutSpaces = (text: unknown) => (typeof text === 'string' ? text.replace(/\s/g, '') : undefined)

async function setLocationParams() {
  const response = await api.v3.user.getGeolocation.query()
  if (response.status !== 200) return
  const { ip, countryCode, city, postalCode, regionCode } = response.body.geo
  const location = await hashParams({
    country: countryCode,
    ct: withoutSpaces(city),
    zp: postalCode,
    st: withoutSpaces(regionCode),
  })
  setAdjustGlobalPartnerParams({ ...location, ip })
}

interface AttributedUser {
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
  // The SDK may still have the address of a previous viewer.
  if (!userEmail) forgetViewerParameters()
  setAdjustGlobalPartnerParams({ external_id: userId })
  if (userEmail) setGlobalPartnerParams({ em: userEmail }).catch(report)
  await setLocationParams().catch(report)
}

export const constructFBCLID = (clickId: string, time: number, index = 1) => `fb.${index}.${time}.${clickId}`

export async function fetchAndSetFacebookPartnerParams(adId: string) {
  const response = await api.v3.user.getFacebookIds.query({ query: { adId } })
  if (response.status !== 200 || !response.body.fbIds) return
  const { fbclid, fbpid } = response.body.fbIds
  setAdjustGlobalPartnerParams({
    fb_clid: typeof fbclid === 'string' ? constructFBCLID(fbclid, Date.now()) : undefined,
    fb_pid: fbpid,
  })
}
