import { Linking } from 'react-native'

export const openOutsidePage = (address: string): Promise<void> => Linking.openURL(address)
