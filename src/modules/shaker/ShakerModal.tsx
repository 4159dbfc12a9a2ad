import { useEffect } from 'react'
import { onShake } from '@/platform/device/shake'
import { wait } from '@/platform/network/wait'
import { store } from '@/state/store'
import { showShakerModal } from './showShakerModal'

const DELAY_MS = 100

/** When the viewer shakes the phone, opens a dialog with data that the support team needs. */
export function ShakerModal() {
  useEffect(() => {
    let isOpen = false
    return onShake(async () => {
      if (isOpen) return
      isOpen = true
      await wait(DELAY_MS)
      await showShakerModal(store.getState().user.userId)
      isOpen = false
    })
  }, [])

  return null
}
