import { useEffect } from 'react'
import { useAppSelector } from '@/state/hooks'
import { iterableInitializer } from './iterableInitializer'

/** Passes the viewer's id to the CRM's SDK. */
export function IterableInit() {
  const userId = useAppSelector((state) => state.user.userId)
  useEffect(() => {
    if (userId) iterableInitializer.applyUserDataForTracking(userId)
  }, [userId])
  return null
}
