import { getBrightnessAsync } from 'expo-brightness'
import { modelId } from 'expo-device'
import { File } from 'expo-file-system'
import { createLiveActivity, type LiveActivityFactory, widgetsDirectory } from 'expo-widgets'
import { createKeyValueStore } from '../storage/keyValueStore'
import type { ActivityBridge, ActivityParams } from './liveActivity.types'
import { countdownLayout } from './liveActivityLayout'

/** Stores the parameters of the activity, because iOS lists running activities without them. */
const parameters = createKeyValueStore('activities')

let factory: LiveActivityFactory<ActivityParams> | undefined
function getFactory() {
  factory ??= createLiveActivity('Countdown', countdownLayout)
  return factory
}

const find = (id: string) =>
  getFactory()
    .getInstances()
    .find((activity) => activity.getId() === id)

export const activityBridge: ActivityBridge | undefined = {
  async listOfActivities() {
    const ids = getFactory()
      .getInstances()
      .map((activity) => activity.getId())
    return ids.map((id) => ({ id, data: parameters.getString(id) ?? '' }))
  },
  async start(text) {
    const params: ActivityParams = JSON.parse(text)
    const end = new Date(params.series.nextReleaseTs)
    const id = getFactory().start(params, params.continueButton.link, end).getId()
    // Only one activity exists at a time, so remove the parameters of the previous one.
    parameters.clearAll()
    parameters.set(id, text)
    return { id, isSuccess: true }
  },
  async update(id, text) {
    const params: ActivityParams = JSON.parse(text)
    await find(id)?.update(params, new Date(params.series.nextReleaseTs))
    parameters.set(id, text)
  },
  async stop(id) {
    await find(id)?.end('immediate')
    parameters.remove(id)
  },
  async saveImageToSharedGroup(url) {
    const file = new File(widgetsDirectory, 'cover')
    await File.downloadFileAsync(url, file, { idempotent: true })
    return { path: file.uri }
  },
  getScreenBrightness: async () => ({ isSuccess: true, brightness: await getBrightnessAsync() }),
}

/** All iPhones since the 14 Pro ("iPhone15,2") have a Dynamic Island, except the 16e ("iPhone17,5"). */
export function hasDynamicIsland(model = modelId ?? '') {
  const [, generation = 0, variant = 0] = (/^iPhone(\d+),(\d+)$/.exec(model) ?? []).map(Number)
  return model !== 'iPhone17,5' && (generation > 15 || (generation === 15 && variant >= 2))
}
