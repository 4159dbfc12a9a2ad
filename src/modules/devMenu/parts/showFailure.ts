import { alert } from '@/platform/ui/dialogs'

/**
 * Leaves out the other fields of an error. They include the request, which contains the viewer's token and the
 * password of the developer menu.
 */
export function describeFailure(failure: unknown) {
  const { name, message, status } = Object(failure)
  return { name, message, status }
}

export const showFailure = (failure: unknown) =>
  alert('Something went wrong', JSON.stringify(describeFailure(failure)))
