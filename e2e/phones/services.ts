import { deepStrictEqual } from 'node:assert'
import type { LocalService } from '../localService'

/** What services hear of phones whose viewers have allowed everything, and in what form. */
export async function checkServices(service: LocalService) {
  const { requests, events } = await service.log()
  const installs = requests.filter(({ body }) => body?.eventName === 'firstInstall')
  const answers = events.filter(({ name }) => name === 'att_status-response')
  const devices = requests.filter(({ body }) => body?.deviceModel)
  const models = new Set(
    devices.map(({ headers, body }) => `${headers['device-model']} ${body?.deviceModel}`),
  )
  const errors = events.filter(({ name }) => name.endsWith('Error')).map(({ name }) => name)
  const systems = new Set(devices.map(({ body }) => body?.osName))
  deepStrictEqual(
    { installs: installs.length, iPhonesAskedAboutTracking: answers.length, models, systems, errors },
    {
      installs: 2,
      iPhonesAskedAboutTracking: 1,
      models: new Set(['%E5%B0%8F%E7%B1%B3%E5%B9%B3%E6%9D%BF 小米平板']),
      systems: new Set(['Android', 'iOS']),
      errors: [],
    },
  )
}
