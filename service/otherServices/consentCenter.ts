import type { PreferenceCenter } from '@/platform/services/consentSdk.types'

/** The texts and categories that the consent service would return. */
export const consentCenter: PreferenceCenter = {
  title: 'Your Privacy Choices',
  description: 'Choose what you allow. You can change it at any time under More, Legal.',
  allowAll: 'Allow All',
  confirm: 'Confirm My Choices',
  close: 'Close',
  categories: [
    {
      id: 'C0001',
      name: 'Strictly necessary',
      description: 'Signs you in, plays episodes and keeps your coins safe.',
      isAlwaysOn: true,
    },
    { id: 'C0002', name: 'Performance', description: 'Shows us what is slow or broken.' },
    { id: 'C0003', name: 'Functional', description: 'Messages and offers that suit what you watch.' },
    {
      id: 'C0004',
      name: 'Targeting',
      description: 'Lets partners show you advertisements that interest you.',
    },
    {
      id: 'C0005',
      name: 'Social media',
      description: 'Tells us which link or advertisement brought you here.',
    },
  ],
}
