import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'

/** Returns undefined if there is no series with this slug. */
export async function getStoryData(slug: string) {
  const response = await api.v2.series.metadata.query({ params: { slug }, timeoutMs: STARTUP_TIMEOUT_MS })
  return response.status === 200 && response.body ? { ...response.body, slug } : undefined
}
