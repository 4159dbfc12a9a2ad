import { z } from 'zod'
import { c } from '../../builder'
import { responses } from '../responses'

const texts = <Name extends string, Schema extends z.ZodType>(schema: Schema, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, schema])) as Record<Name, Schema>

const adjustRouter = c.router(
  {
    install: {
      summary: 'Receives a request form Adjust when mobile app is installed',
      method: 'GET',
      path: '/install',
      query: () =>
        z.object({
          ...texts(z.string(), ['adid', 'tracker', 'activity_kind', 'tracker_name']),
          ...texts(z.string().optional(), [
            'environment',
            'platform',
            'campaign_name',
            'os_name',
            'click_referer',
            'android_id',
            'partner_parameters',
            'label',
            'fb_install_referrer',
            'meta_install_referrer',
            'referrer',
            'market_referrer_gclid',
            'app_name',
            'app_version',
            'device_manufacturer',
            'hardware_name',
            'installed_at',
            'network_tracker',
            'app_id',
            'deeplink',
            'device_model',
            'device_name',
            'device_type',
            'language',
            'os_version',
            'sdk_version',
            'web_uuid',
            'dcp_fbclid',
            'dcp_fpid',
            'dcp_original_referrer',
          ]),
        }),
      responses: responses.ok,
    },
  },
  { pathPrefix: '/adjust-events' },
)

const seriesRouter = c.router(
  {
    calculateSuccessRate: {
      summary: 'Calculates the success rate of all series, fired daily at 10:00 AM UTC',
      method: 'PUT',
      path: '/calculate-success-rate',
      body: c.noBody(),
      responses: responses.ok,
    },
  },
  { pathPrefix: '/series' },
)

const episodeDurationRouter = c.router(
  {
    calculateEpisodeDuration: {
      summary: 'Calculates the duration of an episode given a valid m3u8 stream url',
      method: 'POST',
      path: '/calculate-duration',
      body: () => z.object({ VideoLibraryId: z.number(), VideoGuid: z.string(), Status: z.number() }),
      responses: responses.ok,
    },
  },
  { pathPrefix: '/episode' },
)

/** These routes are called by outside services, and by the service's own scheduler. */
export const webhooksRouter = c.router(
  { adjust: adjustRouter, series: seriesRouter, episode: episodeDurationRouter },
  { pathPrefix: '/webhooks' },
)
