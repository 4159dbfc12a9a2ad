import { CodeGenerator, type ConfigPlugin, withMainActivity } from 'expo/config-plugins'

const replaceOldIntent = `    val isOld = (intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (isOld || savedInstanceState != null) {
      intent = android.content.Intent(android.content.Intent.ACTION_MAIN)
      io.branch.rnbranch.RNBranchModule.initSession(null, this)
    }`

/**
 * Prevents the app from opening an old link or push again. When the viewer returns to the app after Android has killed
 * it, Android repeats the intent of the first launch, which can contain a link or push.
 *
 * If the viewer returns through a new link, Android delivers that link before the activity resumes. `RNBranchModule`
 * would crash because it doesn't know the activity yet, so `initSession` passes the activity to it.
 */
const withoutOldIntents: ConfigPlugin = (config) =>
  withMainActivity(config, (project) => {
    const { contents } = CodeGenerator.mergeContents({
      src: project.modResults.contents,
      newSrc: replaceOldIntent,
      tag: 'old-intents',
      anchor: /super\.onCreate\(/,
      offset: 0,
      comment: '//',
    })
    project.modResults.contents = contents
    return project
  })

export default withoutOldIntents
