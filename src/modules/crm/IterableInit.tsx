import { useEffect } from 'react'
import { useAppSelector } from '@/state/hooks'
import { iterableInitializer } from './iterableInitializer'

/** Tells the CRM's SDK who the viewer is. */
export function IterableInit() {
  const userId = useAppSelector((state) => state.user.userId)
  useEffect(() => {
    if (userId) iterableInitializer.applyUserDataForTracking(userId)
  }, [userId])
  return null
}
