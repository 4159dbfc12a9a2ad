const { getConfig } = require('expo/config')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// The build's settings end up in a bundled module, which the cache would keep when they change.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp.extra)

// Modules run when they are first used: the start loads only what the first screen needs.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
})

module.exports = config
