import { useEffect } from 'react'
import { onShake } from '@/platform/device/shake'
import { wait } from '@/platform/network/wait'
import { store } from '@/state/store'
import { showShakerModal } from './showShakerModal'

const DELAY_MS = 100

/** Opens a dialog with data for the support team when the phone is shaken. */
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
