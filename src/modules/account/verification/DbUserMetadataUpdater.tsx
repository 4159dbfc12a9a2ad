import { useEffect } from 'react'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { useAppSelector } from '@/state/hooks'
import { setDbMetadata } from '@/state/slices/userSlice'
import { store } from '@/state/store'

/** Copies the service's data about the user, such as the verification of their email, to the store. */
export function DbUserMetadataUpdater() {
  const userId = useAppSelector((state) => state.user.userId)
  const { queryKey } = queryKeys.user.dbUserMetadata(userId)
  const { data } = api.v3.user.getClientDbUserMetadata.useQuery({ queryKey, enabled: userId !== '' })

  useEffect(() => {
    if (data) store.dispatch(setDbMetadata(data.body))
  }, [data])

  useReturnToForeground(() => void queryClient.invalidateQueries({ queryKey }))
  return null
}
