import { setAudioModeAsync } from 'expo-audio'
import { Platform } from 'react-native'

/** Lets videos play with sound while an iPhone is in silent mode, and pauses the sound of other apps. */
export async function prepareAudio() {
  // Android does both by default. There, the call would only move phone calls and the screen reader to the loudspeaker.
  if (Platform.OS === 'ios')
    await setAudioModeAsync({
      allowsRecording: false,
      playsInSilentMode: true,
      interruptionMode: 'doNotMix',
    })
}
