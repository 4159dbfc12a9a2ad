import { addEventListener, configure } from '@react-native-community/netinfo'
import { Platform } from 'react-native'
import type { NetworkReport } from './network.types'

// On iOS, `netinfo` would send a request to Google every minute to check the connection. Some countries block Google,
// so viewers there would seem to be offline.
configure({ reachabilityShouldRun: () => false })

/** Calls the listener now and after each change. Returns a function that removes it. */
export const onNetworkChange = (listener: (report: NetworkReport) => void) =>
  addEventListener(({ isConnected, isInternetReachable, details }) =>
    listener({
      isConnected,
      isInternetReachable: Platform.OS === 'ios' ? isConnected : isInternetReachable,
      details,
    }),
  )
