import { c } from '../../builder'
import { castRouter } from './cast'
import { contentPromotionRouter } from './contentPromotion'
import { episodeSplittingRouter } from './episodeSplitting'
import { episodeMetadataRouter, episodesRouter, subtitlesRouter } from './episodes'
import { externalRouter } from './external'
import { forYouAdminRouter } from './forYou'
import { puzzleImagesRouter } from './puzzleImages'
import { seriesRouter } from './series'
import { shelvesRouter } from './shelves'
import { tagsRouter } from './tags'
import { usersRouter } from './users'
import { varnithJobsRouter } from './varnithJobs'

export * from './contentSchemas'

/** Routes for the editors' content tools. */
export const isquelRouter = c.router(
  {
    series: seriesRouter,
    shelves: shelvesRouter,
    users: usersRouter,
    contentPromotion: contentPromotionRouter,
    tags: tagsRouter,
    cast: castRouter,
    episodeSplitting: episodeSplittingRouter,
    episodeMetadata: episodeMetadataRouter,
    episodes: episodesRouter,
    subtitles: subtitlesRouter,
    forYouAdmin: forYouAdminRouter,
    varnithJobs: varnithJobsRouter,
    external: externalRouter,
    puzzleImages: puzzleImagesRouter,
  },
  { pathPrefix: '/isq' },
)
