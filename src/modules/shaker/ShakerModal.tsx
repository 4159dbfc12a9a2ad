import { useEffect } from 'react'
import { onShake } from '@/platform/device/shake'
import { wait } from '@/platform/network/wait'
import { store } from '@/state/store'
import { showShakerModal } from './showShakerModal'

const DELAY = 100

/** A shake of the phone brings up what the support needs to know. */
export function ShakerModal() {
  useEffect(() => {
    let isOpen = false
    return onShake(async () => {
      if (isOpen) return
      isOpen = true
      await wait(DELAY)
      await showShakerModal(store.getState().user.userId)
      isOpen = false
    })
  }, [])

  return null
}
