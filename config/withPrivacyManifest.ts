import type { ConfigPlugin } from 'expo/config-plugins'

/** The system interfaces that the app and its packages use, with Apple's codes for the permitted reasons. */
const accessedApis = {
  UserDefaults: ['CA92.1', '1C8F.1'],
  FileTimestamp: ['C617.1'],
  DiskSpace: ['E174.1'],
  SystemBootTime: ['35F9.1'],
}

const collectedData = (type: string, ...purposes: string[]) => ({
  NSPrivacyCollectedDataType: `NSPrivacyCollectedDataType${type}`,
  NSPrivacyCollectedDataTypeLinked: true,
  NSPrivacyCollectedDataTypeTracking: false,
  NSPrivacyCollectedDataTypePurposes: purposes.map((name) => `NSPrivacyCollectedDataTypePurpose${name}`),
})

/** Data that Adjust, the attribution service, shares with advertisers, who can link it to data from other apps. */
const trackedData = (type: string, ...purposes: string[]) => ({
  ...collectedData(type, 'DeveloperAdvertising', ...purposes),
  NSPrivacyCollectedDataTypeTracking: true,
})

/** Declares to Apple which data the app itself collects, and why. Third-party SDKs include manifests of their own. */
const withPrivacyManifest: ConfigPlugin<{ trackingDomains: string[] }> = (config, { trackingDomains }) => ({
  ...config,
  ios: {
    ...config.ios,
    privacyManifests: {
      NSPrivacyTracking: true,
      NSPrivacyTrackingDomains: trackingDomains,
      NSPrivacyAccessedAPITypes: Object.entries(accessedApis).map(([name, codes]) => ({
        NSPrivacyAccessedAPIType: `NSPrivacyAccessedAPICategory${name}`,
        NSPrivacyAccessedAPITypeReasons: codes,
      })),
      NSPrivacyCollectedDataTypes: [
        collectedData('Name', 'AppFunctionality'),
        trackedData('EmailAddress', 'AppFunctionality'),
        trackedData('UserID', 'AppFunctionality', 'Analytics'),
        trackedData('DeviceID', 'AppFunctionality', 'Analytics'),
        trackedData('CoarseLocation', 'AppFunctionality', 'Analytics'),
        trackedData('AdvertisingData', 'Analytics'),
        collectedData('SearchHistory', 'Analytics'),
        // "OtherUserContent" is the feedback that viewers write about the app.
        collectedData('OtherUserContent', 'Analytics'),
        trackedData('ProductInteraction', 'AppFunctionality', 'Analytics', 'ProductPersonalization'),
        collectedData('CrashData', 'AppFunctionality'),
        collectedData('PerformanceData', 'Analytics'),
      ],
    },
  },
})

export default withPrivacyManifest
