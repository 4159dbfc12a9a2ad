import type { ImageSource } from 'expo-image'

export const coverPlaceholder: ImageSource = {
  blurhash: 'LEHLh[WB2yk8pyoJadR*.7kCMdnj',
  width: 30,
  height: 20,
}
