import { getViewerId } from '@/client/viewerChange'
import { tabStorage } from '@/platform/browserStorage'

const getKey = () => `search-text:${getViewerId()}`

/** What was typed into the search is there again after a reload, as in any page's form. */
export const readKeptText = () => tabStorage.getItem(getKey()) ?? ''
export const keepText = (text: string) => tabStorage.setItem(getKey(), text)
