import { badConnection } from './badConnection'
import { coins } from './coins'
import { crmMessage } from './crmMessage'
import { developerMenu } from './developerMenu'
import { blockedLinkService, firstLink } from './firstLink'
import { firstRun } from './firstRun'
import { forYou } from './forYou'
import { gate } from './gate'
import { interruptions } from './interruptions'
import type { Journey } from './journey'
import { lockedPhone } from './lockedPhone'
import { more } from './more'
import { pictureInPicture } from './pictureInPicture'
import { relaunch } from './relaunch'
import { resume } from './resume'
import { series } from './series'
import { signIn } from './signIn'
import { twoPlayers } from './twoPlayers'

/** Journeys by name. Each one starts on a new phone, so that it can also run alone: `npm run phones -- gate`. */
const journeys: Record<string, Journey> = {
  firstRun,
  firstLink,
  blockedLinkService,
  forYou,
  series,
  resume,
  gate,
  coins,
  pictureInPicture,
  lockedPhone,
  interruptions,
  badConnection,
  relaunch,
  more,
  signIn,
  crmMessage,
  twoPlayers,
  developerMenu,
}

/** Returns the journeys with these names, or all journeys if `names` is empty. */
export function chooseJourneys(names: string[]) {
  const unknown = names.filter((name) => !Object.hasOwn(journeys, name))
  if (unknown.length > 0)
    throw new Error(`No journey is called ${unknown}. Choose from: ${Object.keys(journeys).join(', ')}`)
  return Object.entries(journeys).filter(([name]) => names.length === 0 || names.includes(name))
}
