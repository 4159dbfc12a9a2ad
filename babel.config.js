module.exports = (api) => {
  const isWebBuild = api.caller((caller) => caller?.platform === 'web' && caller.bundler !== 'jest')
  if (!isWebBuild) return { presets: ['babel-preset-expo'] }
  return {
    presets: [['babel-preset-expo', { worklets: false, reanimated: false }]],
    // Browsers have no UI thread for animations. Leaving out its data makes the script a sixth smaller. Not for Jest:
    // the plugin (react-native-worklets 0.10.1) changes its options, which would invalidate Jest's cache.
    plugins: [['react-native-worklets/plugin', { omitNativeOnlyData: true }]],
  }
}
