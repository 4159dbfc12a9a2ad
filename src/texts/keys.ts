/** The English catalogs. They have every key, because all other languages fall back to them. */
interface English {
  authentication: typeof import('./shared/en/authentication.json')
  common: typeof import('./app/en/common.json')
  discovery: typeof import('./app/en/discovery.json')
  'email-verification': typeof import('./app/en/email-verification.json')
  errors: typeof import('./app/en/errors.json')
  more: typeof import('./app/en/more.json')
  onboarding: typeof import('./app/en/onboarding.json')
  onetrust: typeof import('./app/en/onetrust.json')
  playlist: typeof import('./app/en/playlist.json')
  profile: typeof import('./app/en/profile.json')
  'rate-us': typeof import('./app/en/rate-us.json')
  rewards: typeof import('./app/en/rewards.json')
  search: typeof import('./app/en/search.json')
  shaker: typeof import('./app/en/shaker.json')
  summary: typeof import('./app/en/summary.json')
  ui: typeof import('./app/en/ui.json')
  widget: typeof import('./app/en/widget.json')
}

type KeysOf<Namespace extends keyof English> = Extract<keyof English[Namespace], string>

/**
 * "namespace:key", or a key of the namespace "ui". The compiler rejects unknown keys, which would be shown as they
 * are.
 */
export type TextKey =
  { [Namespace in keyof English]: `${Namespace}:${KeysOf<Namespace>}` }[keyof English] | KeysOf<'ui'>
