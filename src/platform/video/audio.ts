import { setAudioModeAsync } from 'expo-audio'
import { Platform } from 'react-native'

/**
 * Lets videos play with sound while an iPhone is in silent mode, and pauses the sound of other apps. Android does both by
 * default. On Android this call would only move phone calls and the screen reader to the loudspeaker.
 */
export async function prepareAudio() {
  if (Platform.OS === 'ios')
    await setAudioModeAsync({
      allowsRecording: false,
      playsInSilentMode: true,
      interruptionMode: 'doNotMix',
    })
}
