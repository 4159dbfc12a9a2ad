import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { isRecord, nonEmptyString } from '@/contract/readers'
import { addABTestOverrides } from '@/state/slices/devMenuSlice'
import type { DeeplinkParams } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

interface Override {
  testKey: string
  variantName: string
  payload?: Record<string, unknown>
}

const isNonEmptyString = (value: unknown) => nonEmptyString(value) === value

const isOverride = (value: unknown): value is Override =>
  isRecord(value) &&
  isNonEmptyString(value.testKey) &&
  isNonEmptyString(value.variantName) &&
  (value.payload === undefined || isRecord(value.payload))

const toOverride = ({ testKey, variantName, payload }: Override) => ({
  testKey,
  data: {
    name: variantName,
    enabled: true,
    feature_enabled: true,
    ...(payload && { payload: { type: 'json', value: JSON.stringify(payload) } }),
  },
})

/** Applies the A/B test variants that a link contains. If one of them is invalid, none is applied. */
export function applyUnleashOverrides(mappedParams: DeeplinkParams) {
  const { unleashOverrides } = mappedParams
  if (unleashOverrides === undefined || unleashOverrides === null) return
  const context = { extra: { unleashOverrides } }
  if (!Array.isArray(unleashOverrides) || !unleashOverrides.every(isOverride)) {
    const error = 'Failed to parse unleashOverrides from Branch deeplink'
    sendErrorToSentry({ name: 'BranchUnleashOverridesParseError', error, context })
    return
  }
  if (unleashOverrides.length === 0) {
    const error = 'Parsed unleashOverrides from Branch deeplink is empty'
    sendErrorToSentry({ name: 'BranchUnleashOverridesEmptyError', error, context, level: 'warning' })
    return
  }
  store.dispatch(addABTestOverrides(unleashOverrides.map(toOverride)))
  trackInfo('debug-branch-unleash_overrides-applied', {
    unleashOverrides,
    mappedParams: sanitizeParamsForLogging(mappedParams),
  })
}
