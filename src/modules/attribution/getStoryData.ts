import { api, START_TIME_LIMIT } from '@/client/serviceClient'

/** The series of a slug, or nothing when the service knows none. */
export async function getStoryData(slug: string) {
  const answer = await api.v2.series.metadata.query({ params: { slug }, timeLimit: START_TIME_LIMIT })
  return answer.status === 200 && answer.body ? { ...answer.body, slug } : undefined
}
