const { getConfig } = require('expo/config')

// Adds an ID to the bundle, by which the error service finds its source map.
const makeConfig = process.env.SENTRY_ORG
  ? require('@sentry/react-native/metro').getSentryExpoConfig
  : require('expo/metro-config').getDefaultConfig
const config = makeConfig(__dirname)

// The bundle contains the build settings, but Metro's cache doesn't notice when they change.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp.extra)

// Runs each module at its first use, so that a launch only loads what the first screen needs.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
})

// Leaves out zod's messages in 50 languages, which the app never shows: a tenth of the web app's script.
config.resolver.resolveRequest = (context, name, platform) =>
  name.endsWith('/locales/index.js') && /[\\/]zod[\\/]/.test(context.originModulePath)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform)

module.exports = config
