/** Event names that are used in several places. All names of the analytics service are in `unbundled/eventNames`. */
export const AppEventName = {
  Exception: 'Exception',
  BatchDispatch: 'Batch dispatch',
  UserExposedToABTest: 'User exposed to AB test',
  RefreshesTheCurrentUser: 'Refreshes the current user',
  LinkWithCredential: 'Link anon account with credential',
  ProseParagraphShown: 'prose paragraph shown',
  ConvertAnonUserCredential: 'Credential for convert anon user',
} as const
