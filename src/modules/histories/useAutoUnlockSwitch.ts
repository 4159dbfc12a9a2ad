import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { SeriesAutoUnlockSetting } from '@/contract/records/wallet'
import { useUser } from '@/state/hooks'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'

type List = { body: { seriesAutoUnlockSettings: SeriesAutoUnlockSetting[] } }

/**
 * One series' switch. While a change is under way it shows what was chosen; what is kept changes only with what the
 * service has saved, so that a refused change leaves nothing to put back, here or at another series.
 */
export function useAutoUnlockSwitch({ seriesId, isAutoUnlock }: SeriesAutoUnlockSetting) {
  const { t } = useTranslation()
  const { userId } = useUser()
  const { queryKey } = queryKeys.wallet.seriesAutoUnlockSettings(userId)

  // One after the other: an answer that is late must not turn back what was chosen after it.
  const scope = { id: `auto-unlock ${seriesId}` }
  const isLastChange = () =>
    queryClient.isMutating({ predicate: ({ options }) => options.scope?.id === scope.id }) === 1

  const { mutate, isPending, variables } = api.v1.series.updateAutoUnlock.useMutation({
    scope,
    async onSuccess(_answer, { body }) {
      // A list that was asked for before the change would bring the old choice back.
      await queryClient.cancelQueries({ queryKey })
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
      // The player buys by what it is told here, and what is taken back already must not reach it.
      if (isLastChange()) store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: body.autoUnlock }))
    },
    onError(error) {
      const message = t('profile:failed_to_update_auto_unlock_settings')
      sendErrorToSentry({ name: 'SeriesAutoUnlockSettingsError', error, context: { extra: { message } } })
    },
  })
  return {
    isOn: isPending ? variables.body.autoUnlock : isAutoUnlock === true,
    change: (autoUnlock: boolean) => mutate({ viewerId: userId, body: { userId, seriesId, autoUnlock } }),
  }
}
