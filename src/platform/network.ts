import { addEventListener, configure } from '@react-native-community/netinfo'
import { Platform } from 'react-native'
import type { NetworkReport } from './network.types'

// An iPhone can't say whether the internet lies behind a line. The package would ask Google again and again, whom not
// every country lets answer.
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
