import { useMutation } from '@tanstack/react-query'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { ViewerChangedError } from '@/client/contractClient'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import type { SeriesAutoUnlockSetting } from '@/contract/records/wallet'
import { useUser } from '@/state/hooks'
import { updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

interface Choice {
  userId: string
  seriesId: number
  autoUnlock: boolean
}

type List = { body: { seriesAutoUnlockSettings: SeriesAutoUnlockSetting[] } }

async function updateList({ userId, seriesId, autoUnlock }: Choice) {
  const { queryKey } = queryKeys.wallet.seriesAutoUnlockSettings(userId)
  // Cancel pending requests for the list, because their responses may still contain the old choice.
  await queryClient.cancelQueries({ queryKey })
  queryClient.setQueryData<List>(
    queryKey,
    (list) =>
      list && {
        ...list,
        body: {
          seriesAutoUnlockSettings: list.body.seriesAutoUnlockSettings.map((series) =>
            series.seriesId === seriesId ? { ...series, isAutoUnlock: autoUnlock } : series,
          ),
        },
      },
  )
}

/** Resolves to the last choice that the service has saved, or undefined if it hasn't saved any. */
async function send(choice: Choice, earlierRequest?: Promise<boolean | undefined>) {
  // Requests for the same series wait for each other, because a slow one could overwrite a later choice.
  const earlierChoice = await earlierRequest
  try {
    const response = await api.v1.series.updateAutoUnlock.mutate({ viewerId: choice.userId, body: choice })
    if (response.status !== 201) throw response
    // Only update the list now, so that a failed request needs no rollback.
    await updateList(choice)
    return choice.autoUnlock
  } catch (error) {
    const message = i18n.t('profile:failed_to_update_auto_unlock_settings')
    sendErrorToSentry({ name: 'SeriesAutoUnlockSettingsError', error, context: { extra: { message } } })
    return error instanceof ViewerChangedError ? undefined : earlierChoice
  }
}

/** The last request for each series, until it has finished. */
const lastRequests = new Map<number, ReturnType<typeof send>>()

async function save(choice: Choice) {
  const { seriesId } = choice
  const request = send(choice, lastRequests.get(seriesId))
  lastRequests.set(seriesId, request)
  const isAutoUnlock = await request
  // Wait for the last request. Otherwise the player might spend coins although the viewer has turned auto-unlock off.
  if (lastRequests.get(seriesId) !== request) return
  lastRequests.delete(seriesId)
  if (isAutoUnlock !== undefined) store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock }))
}

/** Returns the state of a series' auto-unlock switch, and a function that changes it. */
export function useAutoUnlockSwitch({ seriesId, isAutoUnlock }: SeriesAutoUnlockSetting) {
  const { userId } = useUser()
  const { mutate, isPending, variables } = useMutation({ mutationFn: save })
  return {
    // While a choice is being saved, the switch already shows it.
    isOn: isPending ? variables.autoUnlock : isAutoUnlock === true,
    change: (autoUnlock: boolean) => mutate({ userId, seriesId, autoUnlock }),
  }
}
