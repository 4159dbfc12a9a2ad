/** Converts a request of IndexedDB to a promise. */
const toPromise = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function openKeys(mode: IDBTransactionMode) {
  const opening = indexedDB.open('seal')
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys')
  return (await toPromise(opening)).transaction('keys', mode).objectStore('keys')
}

/** Returns the key for all secrets. It can't be exported, so only this web site in this browser can use it. */
async function getKey(): Promise<CryptoKey> {
  const storedKey = await toPromise<CryptoKey | undefined>((await openKeys('readonly')).get('key'))
  if (storedKey) return storedKey
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  await toPromise((await openKeys('readwrite')).put(key, 'key'))
  return key
}

const IV_LENGTH = 12

/** Encrypts a text so that it can only be read in this browser. */
export async function encrypt(text: string) {
  const iv = crypto.getRandomValues(new Uint8Array(IV_LENGTH))
  const data = new TextEncoder().encode(text)
  const encrypted = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await getKey(), data)
  return btoa(String.fromCharCode(...iv, ...new Uint8Array(encrypted)))
}

export async function decrypt(encrypted: string) {
  const bytes = Uint8Array.from(atob(encrypted), (letter) => letter.charCodeAt(0))
  const [iv, data] = [bytes.slice(0, IV_LENGTH), bytes.slice(IV_LENGTH)]
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await getKey(), data))
}
