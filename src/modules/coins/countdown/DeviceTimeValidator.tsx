import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

/** Asks the service, whenever it is told to, whether the device's clock is right: countdowns go by it. */
export function DeviceTimeValidator() {
  const { data, dataUpdatedAt } = useQuery({
    ...queryKeys.user.validateDeviceTime(),
    queryFn: () =>
      api.v3.user.validateDeviceTime.queryOrFail({ query: { currentDeviceUnixTime: Date.now() } }),
    staleTime: Number.POSITIVE_INFINITY,
  })
  const isValid = data?.body?.isValidDeviceTime

  // An unlock may have found the clock wrong since: the same answer as before counts anew.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer counts, not each change of it
  useEffect(() => {
    if (isValid !== undefined) store.dispatch(setIsValidDeviceTime(isValid))
  }, [dataUpdatedAt, isValid])

  return null
}
