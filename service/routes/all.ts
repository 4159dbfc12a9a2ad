import type { Handlers } from '../contractServer'
import { account } from './account'
import { coins } from './coins'
import { devMenu } from './devMenu'
import { discovery } from './discovery'
import { messaging } from './messaging'
import { playback } from './playback'
import { startUp } from './startUp'

export const handlers: Handlers = {
  ...startUp,
  ...account,
  ...discovery,
  ...playback,
  ...coins,
  ...messaging,
  ...devMenu,
}
