import { addEventListener } from '@react-native-community/netinfo'
import type { NetworkReport } from './network.types'

/** Tells the state now and after each change; gives a function that ends it. */
export const onNetworkChange = (listener: (report: NetworkReport) => void) =>
  addEventListener(({ isConnected, isInternetReachable, details }) =>
    listener({ isConnected, isInternetReachable, details }),
  )
