import { device, readDeviceName } from '@/platform/device/device'
import { appConfigVariables, runtimeEnvVariables } from '@/state/configuration'
import { reportError } from '@/state/reportError'

export const isTablet = device.type === 'tablet'

/** Device and build properties, as strings because they are sent as request headers. */
export class CachedDeviceInfo {
  readonly appName = runtimeEnvVariables.appName
  readonly adjustAppToken = appConfigVariables.adjust.appToken
  readonly systemVersion = device.systemVersion
  readonly deviceId = device.id
  deviceName = 'unknown'
  readonly deviceType = device.type
  readonly deviceBrand = device.brand
  readonly deviceModel = device.model
  readonly osName = device.systemName
  readonly osVersion = device.systemVersion
  readonly appVersion = device.appVersion
  readonly appBuildVersion = device.appBuild
  readonly appVersionFull = `${device.appVersion} (${device.appBuild})`
  readonly applicationBundleId = device.appId
  readonly isTablet = String(isTablet)
  initComplete = false

  /** Reads the device name. A failure is reported instead of thrown, and the next call tries again. */
  async init() {
    if (this.initComplete) return
    try {
      this.deviceName = await readDeviceName()
      this.initComplete = true
    } catch (error) {
      reportError({ name: 'DeviceNameError', error, level: 'warning' })
    }
  }

  /** Each key becomes a request header in kebab case, so renaming a key renames its header. */
  getDeviceInfo() {
    return {
      systemVersion: this.systemVersion,
      deviceId: this.deviceId,
      deviceName: this.deviceName,
      deviceBrand: this.deviceBrand,
      deviceType: this.deviceType,
      deviceModel: this.deviceModel,
      osName: this.osName,
      osVersion: this.osVersion,
      appVersion: this.appVersion,
      appBuildVersion: this.appBuildVersion,
      applicationBundleId: this.applicationBundleId,
      isTablet: this.isTablet,
      appName: this.appName,
      adjustAppToken: this.adjustAppToken,
    }
  }

  mapDeviceInfoToTrackingMetadata() {
    return {
      applicationBundleId: this.applicationBundleId,
      deviceModel: this.deviceModel,
      deviceType: this.deviceType,
      os: this.osName,
      version: this.appVersionFull,
      timezoneOffset: new Date().getTimezoneOffset(),
      deviceId: this.deviceId,
    }
  }
}

export const cachedDeviceInfo = new CachedDeviceInfo()
