const toleranceInMs = 5 * 60 * 1000

/** A device whose clock runs ahead could end its countdowns early. */
export const isDeviceTimeValid = (deviceUnixTime: number, now: Date) =>
  Math.abs(deviceUnixTime - now.getTime()) <= toleranceInMs
