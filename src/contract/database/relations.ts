/*
 * Tells Drizzle's relational queries how series, branches and episodes join; it creates no
 * constraints in the database.
 */
import { relations } from 'drizzle-orm'
import { branch, episode } from './episodes'
import { series } from './series'

export const seriesRelations = relations(series, ({ many }) => ({
  episodes: many(episode),
}))

export const branchRelations = relations(branch, ({ one, many }) => ({
  series: one(series, { fields: [branch.seriesId], references: [series.id] }),
  episodes: many(episode),
}))

/**
 * These fields also define the join for the "many" sides above. The branch is null for episodes
 * without a branchId.
 */
export const episodeRelations = relations(episode, ({ one }) => ({
  series: one(series, { fields: [episode.seriesId], references: [series.id] }),
  branch: one(branch, { fields: [episode.branchId], references: [branch.id] }),
}))
