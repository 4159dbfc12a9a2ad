import { testDevice } from './testDevice'

/** A browser would tell its own address, which launched nothing. */
export const getLaunchLink = async () => testDevice().launchLink ?? null
