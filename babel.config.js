module.exports = (api) => {
  const isWebBuild = api.caller((caller) => caller?.platform === 'web' && caller.bundler !== 'jest')
  if (!isWebBuild) return { presets: ['babel-preset-expo'] }
  return {
    presets: [['babel-preset-expo', { worklets: false, reanimated: false }]],
    // A browser runs animations in the page itself: without what phones hand to their own thread, the script
    // is a sixth smaller. The plugin writes into its options, which would undo the unit tests' cache.
    plugins: [['react-native-worklets/plugin', { omitNativeOnlyData: true }]],
  }
}
