import { createAsyncThunk, createSelector, createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { ClientUserMetadata } from '@/contract/records/user'
import type { SignInUser } from '@/platform/signIn/signIn'

/** The user as reported by the sign-in provider. */
export type UserRecord = {
  userId: string
  /** Null if the user has no email address. Empty until the sign-in provider has reported the user. */
  email: string | null
  providerId: string
  /** Empty for an anonymous user. */
  providerData: Pick<SignInUser['providerData'][number], 'providerId'>[]
  photoURL: string | null
  metadata: { creationTime?: string; lastSignInTime?: string }
  /** Not optional, because `setUser` must overwrite the previous user's name even if the new user has none. */
  displayName: string | undefined
  /** A copy of the ID token, which is sent if the sign-in provider fails to return a current one. */
  backupIdToken: string
}

/** Stored for the next launch. This is personal data, so it is kept in the secure storage. */
export type ViewerIdentity = Pick<UserRecord, 'userId' | 'email' | 'photoURL' | 'displayName'>

type UserState = Omit<UserRecord, 'displayName'> & {
  status: 'idle' | 'signedIn' | 'signingOut' | 'signedOut'
  displayName?: string
  /** True if the user was created in this launch of the app. */
  isFirstInstall: boolean
  expoPushToken: string
  /** The service's data about the user, such as their creation date. */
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

/** The caller passes the sign-in provider's `signOut`, because `src/state` must not import `src/client`. */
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
    /** Applies the identity from the last launch, unless the sign-in provider has already reported the user. */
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
    /** Handled by the root reducer, which resets every slice. */
    clearStore() {},
    /**
     * Dispatched when the viewer changes, before `setUser`. Resets the `viewerSlices` in `slices/index.ts`. Other slices
     * and listeners reset only what belonged to the previous viewer.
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
