import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'

/** Returns undefined if there is no series with this slug. */
export async function getStoryData(slug: string) {
  const answer = await api.v2.series.metadata.query({ params: { slug }, timeoutMs: STARTUP_TIMEOUT_MS })
  return answer.status === 200 && answer.body ? { ...answer.body, slug } : undefined
}
