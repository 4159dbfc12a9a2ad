import { appConfigVariables } from '@/state/configuration'

interface Invitation {
  userId: string
  email: string | null
  campaign: string
}

export const useUserCallsUrl = () => appConfigVariables.pages.userCalls

/** Adds the viewer and the campaign to the address of the booking page. */
export function createBookingLink(address: string, { userId, email, campaign }: Invitation) {
  const [base, query] = address.split('?')
  const parameters = new Map(new URLSearchParams(query))
  parameters.set('utm_source', userId || 'no_userid')
  parameters.set('utm_campaign', campaign)
  parameters.set('email', email ?? '')
  const sorted = [...parameters].sort(([name], [other]) => (name < other ? -1 : 1))
  return `${base}?${sorted.map((pair) => pair.map(encodeURIComponent).join('=')).join('&')}`
}
