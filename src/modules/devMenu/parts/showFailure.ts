import { alert } from '@/platform/ui/dialogs'

/** Omits all other fields, because the request contains the viewer's token and the developer's code. */
export function describeFailure(failure: unknown) {
  const { name, message, status } = Object(failure)
  return { name, message, status }
}

export const showFailure = (failure: unknown) =>
  alert('Something went wrong', JSON.stringify(describeFailure(failure)))
