import { getRandomBytes } from 'expo-crypto'

/** `crypto.randomUUID` is missing on pages without HTTPS, such as a local service that is opened from a phone. */
export function randomUUID() {
  const digits = Array.from(getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('')
  const variant = '89ab'[Number.parseInt(digits.charAt(16), 16) % 4]
  return [
    digits.slice(0, 8),
    digits.slice(8, 12),
    `4${digits.slice(13, 16)}`,
    `${variant}${digits.slice(17, 20)}`,
    digits.slice(20),
  ].join('-')
}
