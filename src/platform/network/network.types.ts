/** Null where the device can't tell. */
export type NetworkReport = {
  isConnected: boolean | null
  isInternetReachable: boolean | null
  details: object | null
}
