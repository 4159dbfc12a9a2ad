/**
 * Names that more than one place knows; every feature names its own events where it tracks them. The catalogue of all
 * names that the analytics service knows is in `unbundled/eventNames`.
 */
export const AppEventName = {
  Exception: 'Exception',
  BatchDispatch: 'Batch dispatch',
  UserExposedToABTest: 'User exposed to AB test',
  RefreshesTheCurrentUser: 'Refreshes the current user',
  LinkWithCredential: 'Link anon account with credential',
  ProseParagraphShown: 'prose paragraph shown',
  ConvertAnonUserCredential: 'Credential for convert anon user',
} as const
