import { createAsyncThunk, createSelector, createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { ClientUserMetadata } from '@/contract/records/user'
import type { SignInUser } from '@/platform/signIn'

/** What the identity provider knows of the user. */
export type UserRecord = {
  userId: string
  /** Null for a user without one; empty as long as nobody has told. */
  email: string | null
  providerId: string
  /** Empty for an anonymous user. */
  providerData: Pick<SignInUser['providerData'][number], 'providerId'>[]
  photoURL: string | null
  metadata: { creationTime?: string; lastSignInTime?: string }
  /** Always named, so that a user without one doesn't keep the name of the user before. */
  displayName: string | undefined
  /** Sent when the provider gives no current token. */
  backupIdToken: string
}

/** What others could know the viewer by. */
export type ViewerIdentity = Pick<UserRecord, 'userId' | 'email' | 'photoURL' | 'displayName'>

type UserState = Omit<UserRecord, 'displayName'> & {
  status: 'idle' | 'signedIn' | 'signingOut' | 'signedOut'
  displayName?: string
  /** This run has created the user. */
  isFirstInstall: boolean
  expoPushToken: string
  /** What the main service knows of the user. */
  dbMetadata?: ClientUserMetadata
}

const initialState: UserState = {
  status: 'idle',
  userId: '',
  email: '',
  providerId: '',
  providerData: [],
  photoURL: '',
  metadata: {},
  backupIdToken: '',
  isFirstInstall: false,
  expoPushToken: '',
}

/** Takes the identity provider's sign-out, which belongs to a layer above. */
export const signUserOut = createAsyncThunk(
  'user/signOut',
  async (signOut: () => Promise<void>, { rejectWithValue }) => {
    try {
      await signOut()
      return { status: 'success' as const }
    } catch (error) {
      return rejectWithValue({ status: 'error' as const, error })
    }
  },
)

export const userSlice = createSlice({
  name: 'user',
  initialState,
  reducers: {
    setUser: (state, { payload }: PayloadAction<UserRecord>) => ({
      ...state,
      ...payload,
      status: 'signedIn',
    }),
    /** What the last run knew, until the identity provider has answered. */
    identityRestored: (state, { payload }: PayloadAction<ViewerIdentity>) =>
      state.status === 'idle' && state.userId === payload.userId ? { ...state, ...payload } : state,
    setIsFirstInstall(state, { payload }: PayloadAction<boolean>) {
      state.isFirstInstall = payload
    },
    setExpoPushToken(state, { payload }: PayloadAction<string>) {
      state.expoPushToken = payload
    },
    setDbMetadata(state, { payload }: PayloadAction<ClientUserMetadata>) {
      state.dbMetadata = payload
    },
    /** The store answers it by returning every slice to its initial state. */
    clearStore() {},
    /**
     * Another viewer has come, whose record follows. Each slice and each listener drops what was the last one's;
     * what belongs to the device stays.
     */
    viewerChanged(state) {
      delete state.dbMetadata
    },
  },
  extraReducers: (builder) => {
    builder
      .addCase(signUserOut.pending, (state) => {
        state.status = 'signingOut'
      })
      .addCase(signUserOut.fulfilled, () => ({ ...initialState, status: 'signedOut' }))
      .addCase(signUserOut.rejected, (state) => {
        state.status = 'signedIn'
      })
  },
})

type Root = { user: ReturnType<typeof userSlice.getInitialState> }

export const {
  setUser,
  identityRestored,
  setIsFirstInstall,
  setExpoPushToken,
  setDbMetadata,
  clearStore,
  viewerChanged,
} = userSlice.actions

export const selectUser = createSelector(
  (state: Root) => state.user,
  (user) => ({ ...user, hasProviderIdentity: user.providerData.length > 0 }),
)
