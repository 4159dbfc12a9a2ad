/** Only iPhones and iPads have it. */
export const AirPlayButton = () => null
