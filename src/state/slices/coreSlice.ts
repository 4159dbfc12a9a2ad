import { createSlice } from '@reduxjs/toolkit'

export const coreSlice = createSlice({
  name: 'core',
  initialState: { isStoreInitialized: false },
  reducers: {
    markStoreAsInitialized(state) {
      state.isStoreInitialized = true
    },
  },
})

export const { markStoreAsInitialized } = coreSlice.actions
