import { queryClient } from '@/client/queryClient'
import { Button } from '@/components/Button'
import { colors } from '@/components/colors'
import { Divider } from '@/components/Divider'
import { alert } from '@/platform/ui/dialogs'
import { handleClearUserCachedData } from '@/state/clearUserCachedData'
import { useAppSelector } from '@/state/hooks'
import { devMenuSlice } from '@/state/slices/devMenuSlice'
import { persistedLocalDataSlice } from '@/state/slices/persistedLocalDataSlice'
import { seriesProgressSlice } from '@/state/slices/seriesProgressSlice'
import { queryCacheStoragePersister } from '@/state/storage/queryCacheStoragePersister'
import { store, storePersistor } from '@/state/store'
import { Accordion } from '../parts/Accordion'
import { DataTree } from '../parts/DataTree'
import { DevScrollView } from '../parts/DevScrollView'
import { showFailure } from '../parts/showFailure'

const readQueries = () =>
  Object.fromEntries(
    queryClient
      .getQueryCache()
      .getAll()
      .map(({ queryKey, state }) => [queryKey.join(' '), { queryKey, ...state }]),
  )

/** Shows the Redux store and the query cache, with buttons that clear them. */
export function StoreDevScreen() {
  const user = useAppSelector((state) => state.user)
  const session = useAppSelector((state) => state.session)
  const devMenu = useAppSelector((state) => state.devMenu)
  const seriesProgress = useAppSelector((state) => state.seriesProgress)
  const persistedLocalData = useAppSelector((state) => state.persistedLocalData)
  const panels: [string, unknown][] = [
    ['User Data', user],
    ['Session Deeplink Data', session.sessionDeeplinks],
    ['Session Data', session],
    ['Dev Menu Data', devMenu],
    ['SeriesProgress', seriesProgress],
    ['Local Data', persistedLocalData],
    ['Series Progress', seriesProgress],
    ['Query Cache', readQueries()],
  ]

  const clearLocalFlags = () => store.dispatch(persistedLocalDataSlice.actions.clear())

  async function resetAll() {
    store.dispatch(devMenuSlice.actions.clear())
    clearLocalFlags()
    store.dispatch(seriesProgressSlice.actions.clear())
    void queryClient.resetQueries()
    await queryCacheStoragePersister.removeClient()
    queryClient.clear()
    alert('Reset Complete')
  }

  return (
    <DevScrollView gap={8}>
      {panels.map(([title, data]) => (
        <Accordion key={title} title={title}>
          <DataTree data={data} />
        </Accordion>
      ))}
      <Divider color={colors.dark.white} />
      <Button text="Purge Stored State" onPress={storePersistor.purge} />
      <Button text="Reset All" onPress={() => void resetAll().catch(showFailure)} />
      <Button text="Reset User Related Data" onPress={handleClearUserCachedData} />
      <Button text="Reset Query Cache" onPress={() => queryClient.clear()} />
      <Button text="Clear Local Flags" onPress={clearLocalFlags} />
    </DevScrollView>
  )
}
