import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

/**
 * Asks the service whether the device clock is right, because countdowns depend on it. To check again, invalidate the
 * query.
 */
export function DeviceTimeValidator() {
  const { data, dataUpdatedAt } = useQuery({
    ...queryKeys.user.validateDeviceTime(),
    queryFn: () =>
      api.v3.user.validateDeviceTime.queryOrFail({ query: { currentDeviceUnixTime: Date.now() } }),
    staleTime: Number.POSITIVE_INFINITY,
  })
  const isValid = data?.body?.isValidDeviceTime

  // Store the result of each response, even if it equals the previous one: a failed unlock may have changed the stored
  // value in between.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each response
  useEffect(() => {
    if (isValid !== undefined) store.dispatch(setIsValidDeviceTime(isValid))
  }, [dataUpdatedAt, isValid])

  return null
}
