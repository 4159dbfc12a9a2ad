import { readFileSync, renameSync, writeFileSync } from 'node:fs'
import { type ConfigPlugin, type Mod, withDangerousMod } from 'expo/config-plugins'

const unsupportedType = 'boolean | undefined | string[] }'
const supportedType = 'boolean | undefined }'

const fixType: Mod = (project) => {
  const file = require
    .resolve('@iterable/react-native-sdk/package.json')
    .replace('package.json', 'src/api/NativeRNIterableAPI.ts')
  const source = readFileSync(file, 'utf8')
  if (source.includes(unsupportedType)) {
    // Replace the file instead of changing it, because other checkouts may share it through hard links.
    writeFileSync(`${file}.new`, source.replaceAll(unsupportedType, supportedType))
    renameSync(`${file}.new`, file)
  } else if (!source.includes(supportedType)) {
    throw new Error(`withCrmSdkFix: ${file} has changed. Is this workaround still needed?`)
  }
  return project
}

/**
 * Workaround: React Native's code generator can't read one type in @iterable/react-native-sdk 2.2.1, which stops every
 * build. This plugin removes that type, which doesn't change the generated code.
 */
const withCrmSdkFix: ConfigPlugin = (config) =>
  withDangerousMod(withDangerousMod(config, ['android', fixType]), ['ios', fixType])

export default withCrmSdkFix
