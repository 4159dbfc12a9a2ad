import type { Handlers } from '../contractServer'
import { account } from './account'
import { discovery } from './discovery'
import { playback } from './playback'
import { startUp } from './startUp'

export const handlers: Handlers = { ...startUp, ...account, ...discovery, ...playback }
