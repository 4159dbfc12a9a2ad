import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto'

const algorithms = {
  sha256: CryptoDigestAlgorithm.SHA256,
  sha1: CryptoDigestAlgorithm.SHA1,
  md5: CryptoDigestAlgorithm.MD5,
}
export type DigestAlgorithm = keyof typeof algorithms

/** Returns the hash in lower-case hexadecimal digits. */
export const digest = (text: string, algorithm: DigestAlgorithm) =>
  digestStringAsync(algorithms[algorithm], text)
