import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** Null means that the platform does not report the value. */
type NetworkState = {
  isConnected: boolean | null
  isInternetReachable: boolean | null
  details: object | null
}

export const networkSlice = createSlice({
  name: 'network',
  initialState: { isConnected: true, isInternetReachable: true, details: null } as NetworkState,
  reducers: {
    setNetworkState: (state, { payload }: PayloadAction<Partial<NetworkState>>) => ({ ...state, ...payload }),
  },
})

export const { setNetworkState } = networkSlice.actions
