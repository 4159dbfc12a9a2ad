import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { ViewerChangedError } from '@/client/contractClient'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { SeriesAutoUnlockSetting } from '@/contract/records/wallet'
import { useUser } from '@/state/hooks'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'

/** The last choice for each series that the service has saved, until it is passed on to the player. */
const savedChoices = new Map<number, boolean>()

type List = { body: { seriesAutoUnlockSettings: SeriesAutoUnlockSetting[] } }

/** Returns the state of a series' auto-unlock switch, and a function that changes it. */
export function useAutoUnlockSwitch({ seriesId, isAutoUnlock }: SeriesAutoUnlockSetting) {
  const { t } = useTranslation()
  const { userId } = useUser()
  const { queryKey } = queryKeys.wallet.seriesAutoUnlockSettings(userId)

  // Mutations with the same scope run one after another, so that a slow request can't overwrite a later choice.
  const scope = { id: `auto-unlock ${seriesId}` }
  const isLastChange = () =>
    queryClient.isMutating({ predicate: ({ options }) => options.scope?.id === scope.id }) === 1

  const { mutate, isPending, variables } = api.v1.series.updateAutoUnlock.useMutation({
    scope,
    async onSuccess(_response, { body }) {
      // Cancel pending requests for the list, because their responses may still contain the old choice.
      await queryClient.cancelQueries({ queryKey })
      // Only update the list now, so that a failed request needs no rollback.
      queryClient.setQueryData<List>(
        queryKey,
        (list) =>
          list && {
            ...list,
            body: {
              seriesAutoUnlockSettings: list.body.seriesAutoUnlockSettings.map((series) =>
                series.seriesId === seriesId ? { ...series, isAutoUnlock: body.autoUnlock } : series,
              ),
            },
          },
      )
      savedChoices.set(seriesId, body.autoUnlock)
    },
    onError(error) {
      const message = t('profile:failed_to_update_auto_unlock_settings')
      sendErrorToSentry({ name: 'SeriesAutoUnlockSettingsError', error, context: { extra: { message } } })
    },
    onSettled(_response, error) {
      // Wait for the last change. Otherwise the player might spend coins although the viewer has turned auto-unlock off.
      if (!isLastChange()) return
      const isAutoUnlock = savedChoices.get(seriesId)
      savedChoices.delete(seriesId)
      if (isAutoUnlock === undefined || error instanceof ViewerChangedError) return
      store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock }))
    },
  })
  return {
    // While a choice is being saved, the switch already shows it.
    isOn: isPending ? variables.body.autoUnlock : isAutoUnlock === true,
    change: (autoUnlock: boolean) => mutate({ viewerId: userId, body: { userId, seriesId, autoUnlock } }),
  }
}
