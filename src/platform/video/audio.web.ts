import { prepareVideoElements } from './videoElements'

export async function prepareAudio() {
  prepareVideoElements()
}
