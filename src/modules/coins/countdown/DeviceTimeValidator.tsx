import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

/** Checks the device clock with the service, because countdowns depend on it. Invalidate the query to check again. */
export function DeviceTimeValidator() {
  const { data, dataUpdatedAt } = useQuery({
    ...queryKeys.user.validateDeviceTime(),
    queryFn: () =>
      api.v3.user.validateDeviceTime.queryOrFail({ query: { currentDeviceUnixTime: Date.now() } }),
    staleTime: Number.POSITIVE_INFINITY,
  })
  const isValid = data?.body?.isValidDeviceTime

  // A failed unlock may have changed the stored value since, so apply each response, even an equal one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each response
  useEffect(() => {
    if (isValid !== undefined) store.dispatch(setIsValidDeviceTime(isValid))
  }, [dataUpdatedAt, isValid])

  return null
}
