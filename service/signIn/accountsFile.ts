import { existsSync } from 'node:fs'
import { copyFile, mkdir, readFile, rename, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'

/**
 * Saves the sign-in emulator's accounts to a file and restores them, because the emulator only has them in memory.
 * `accountsUrl` is the URL of the accounts in the emulator's API.
 */
export function createAccountsFile(file: string, accountsUrl: string, extraHeaders?: Record<string, string>) {
  const headers = { ...extraHeaders, authorization: 'Bearer owner', 'content-type': 'application/json' }
  /** Returns an error message, or undefined if all accounts were accepted. */
  async function upload(content: string) {
    let users: unknown[]
    try {
      users = JSON.parse(content).users
    } catch (error) {
      return (error as Error).message
    }
    if (users.length === 0) return undefined
    const body = JSON.stringify({ users })
    const response = await fetch(`${accountsUrl}:batchCreate`, { method: 'POST', headers, body })
    // `error` is an object if the request failed, or a list if only some accounts were rejected.
    const { error } = await response.json()
    return response.ok && !error?.length ? undefined : JSON.stringify(error)
  }

  return {
    /** Writes a new file and then renames it, so that a crash never damages the saved accounts. */
    save: async () => {
      const response = await fetch(`${accountsUrl}:batchGet?maxResults=-1`, { headers })
      if (!response.ok) throw new Error(`the sign-in emulator responded with ${response.status}`)
      await mkdir(dirname(file), { recursive: true })
      const content = Buffer.from(await response.arrayBuffer())
      await writeFile(`${file}.new`, content, { mode: 0o600, flush: true })
      await rename(`${file}.new`, file)
    },
    restore: async () => {
      if (!existsSync(file)) return
      const error = await upload(await readFile(file, 'utf8'))
      if (!error) return
      const backup = `${file}.broken-${Date.now()}`
      await copyFile(file, backup)
      console.error(
        `Some sign-in accounts could not be restored: ${error}\nTheir file was copied to ${backup}`,
      )
    },
  }
}
