import { VideoAirPlayButton } from 'expo-video'

/** The system's own: it offers the televisions nearby. */
export const AirPlayButton = () => (
  <VideoAirPlayButton tint="white" activeTint="white" style={{ width: 40, height: 40 }} />
)
