export { BonusHistory } from './BonusHistory'
export { EpisodesUnlocked } from './EpisodesUnlocked'
export { SeriesAutoUnlockSettings } from './SeriesAutoUnlockSettings'
export { TransactionHistory } from './TransactionHistory'
