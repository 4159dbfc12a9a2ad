/** Only iPhones and iPads support AirPlay. */
export const AirPlayButton = () => null
