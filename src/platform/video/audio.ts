import { setAudioModeAsync } from 'expo-audio'
import { Platform } from 'react-native'

/**
 * Videos are heard with the ringer off, and other apps fall silent meanwhile. So it is on Androids anyway: there the call
 * would only send calls and the screen reader to the loudspeaker.
 */
export async function prepareAudio() {
  if (Platform.OS === 'ios')
    await setAudioModeAsync({
      allowsRecording: false,
      playsInSilentMode: true,
      interruptionMode: 'doNotMix',
    })
}
