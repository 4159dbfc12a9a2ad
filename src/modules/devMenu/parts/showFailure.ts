import { alert } from '@/platform/ui/dialogs'

/** Name, message and status of a failure. The rest of it may hold the request, with the viewer's token and the code. */
export function describeFailure(failure: unknown) {
  const { name, message, status } = Object(failure)
  return { name, message, status }
}

export const showFailure = (failure: unknown) =>
  alert('Something went wrong', JSON.stringify(describeFailure(failure)))
