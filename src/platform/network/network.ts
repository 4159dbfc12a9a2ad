import { addEventListener, configure } from '@react-native-community/netinfo'
import { Platform } from 'react-native'
import type { NetworkReport } from './network.types'

// An iPhone can't tell whether the internet is reachable. The package would ask Google each minute, who can't be
// reached from everywhere.
configure({ reachabilityShouldRun: () => false })

/** Tells the state now and after each change; gives a function that ends it. */
export const onNetworkChange = (listener: (report: NetworkReport) => void) =>
  addEventListener(({ isConnected, isInternetReachable, details }) =>
    listener({
      isConnected,
      isInternetReachable: Platform.OS === 'ios' ? isConnected : isInternetReachable,
      details,
    }),
  )
