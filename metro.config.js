const { getConfig } = require('expo/config')

// A bundle whose source map is uploaded carries the id by which the error service finds it.
const makeConfig = process.env.SENTRY_ORG
  ? require('@sentry/react-native/metro').getSentryExpoConfig
  : require('expo/metro-config').getDefaultConfig
const config = makeConfig(__dirname)

// The build's settings end up in a bundled module, which the cache would keep when they change.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp.extra)

// Modules run when they are first used: the start loads only what the first screen needs.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
})

// The schema library brings its messages in fifty languages, which nobody reads: a tenth of the script.
config.resolver.resolveRequest = (context, name, platform) =>
  name.endsWith('/locales/index.js') && /[\\/]zod[\\/]/.test(context.originModulePath)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform)

module.exports = config
