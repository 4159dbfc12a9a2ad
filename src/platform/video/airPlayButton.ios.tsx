import { VideoAirPlayButton } from 'expo-video'

/** A button that opens the system's list of nearby televisions. */
export const AirPlayButton = () => (
  <VideoAirPlayButton tint="white" activeTint="white" style={{ width: 40, height: 40 }} />
)
