/** Fields are null if the device doesn't report them. */
export type NetworkReport = {
  isConnected: boolean | null
  isInternetReachable: boolean | null
  details: object | null
}
