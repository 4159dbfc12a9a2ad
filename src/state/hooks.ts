import { useSelector } from 'react-redux'
import { selectSession } from './slices/sessionSlice'
import { selectUser } from './slices/userSlice'
import type { RootState } from './store'

export const useAppSelector = useSelector.withTypes<RootState>()

export const useSession = () => useAppSelector(selectSession)
export const useUser = () => useAppSelector(selectUser)
