import { setAudioModeAsync } from 'expo-audio'

/** Videos are heard with the ringer off, and other apps fall silent meanwhile. */
export const prepareAudio = () =>
  setAudioModeAsync({ allowsRecording: false, playsInSilentMode: true, interruptionMode: 'doNotMix' })
