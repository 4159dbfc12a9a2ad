import { getRandomBytes } from 'expo-crypto'

/**
 * Replaces `crypto.randomUUID`, which is missing on pages without HTTPS, for example if a phone's browser opens the web
 * app of a local service.
 */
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
