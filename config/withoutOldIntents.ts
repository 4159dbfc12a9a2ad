import { CodeGenerator, type ConfigPlugin, withMainActivity } from 'expo/config-plugins'

const replaceOldIntent = `    val isOld = (intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (isOld || savedInstanceState != null) {
      intent = android.content.Intent(android.content.Intent.ACTION_MAIN)
      io.branch.rnbranch.RNBranchModule.initSession(null, this)
    }`

/**
 * Prevents old links and pushes from being opened again. When the viewer returns to an app that Android has killed, it
 * is launched with the intent of its first launch.
 *
 * If a new link brings the viewer back, Android delivers it before the activity resumes. `RNBranchModule` would then
 * crash unless it already knows the activity, which `initSession` tells it.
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
