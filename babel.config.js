module.exports = (api) => {
  const isWeb = api.caller((caller) => caller?.platform === 'web')
  if (!isWeb) return { presets: ['babel-preset-expo'] }
  return {
    presets: [['babel-preset-expo', { worklets: false, reanimated: false }]],
    // A browser runs animations in the page itself: without what phones hand to their own thread, the script
    // is a sixth smaller.
    plugins: [['react-native-worklets/plugin', { omitNativeOnlyData: true }]],
  }
}
