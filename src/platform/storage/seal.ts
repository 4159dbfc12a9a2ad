/** Resolves when the browser's database has done what was asked. */
const done = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function openKeys(mode: IDBTransactionMode) {
  const opening = indexedDB.open('seal')
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys')
  return (await done(opening)).transaction('keys', mode).objectStore('keys')
}

/** The browser uses it for this page alone and never gives it out. */
async function getKey(): Promise<CryptoKey> {
  const kept = await done<CryptoKey | undefined>((await openKeys('readonly')).get('key'))
  if (kept) return kept
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  await done((await openKeys('readwrite')).put(key, 'key'))
  return key
}

const IV_LENGTH = 12

/** Makes a text unreadable outside of this browser. */
export async function seal(text: string) {
  const iv = crypto.getRandomValues(new Uint8Array(IV_LENGTH))
  const data = new TextEncoder().encode(text)
  const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await getKey(), data)
  return btoa(String.fromCharCode(...iv, ...new Uint8Array(sealed)))
}

export async function unseal(sealed: string) {
  const bytes = Uint8Array.from(atob(sealed), (letter) => letter.charCodeAt(0))
  const [iv, data] = [bytes.slice(0, IV_LENGTH), bytes.slice(IV_LENGTH)]
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await getKey(), data))
}
