import { existsSync } from 'node:fs'
import { copyFile, mkdir, readFile, rename, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'

/** Brings the sign-in emulator's accounts into a file and back; `accounts` is their address there. */
export function createAccountsFile(file: string, accounts: string, moreHeaders?: Record<string, string>) {
  const headers = { ...moreHeaders, authorization: 'Bearer owner', 'content-type': 'application/json' }
  /** Resolves to what is wrong with the accounts, if anything is. */
  async function upload(text: string) {
    let users: unknown[]
    try {
      users = JSON.parse(text).users
    } catch (error) {
      return (error as Error).message
    }
    if (users.length === 0) return undefined
    const body = JSON.stringify({ users })
    const answer = await fetch(`${accounts}:batchCreate`, { method: 'POST', headers, body })
    // One fault for all of them, or a list with those of single accounts.
    const { error } = await answer.json()
    return answer.ok && !error?.length ? undefined : JSON.stringify(error)
  }

  return {
    /** The old file stays until the new one is whole. */
    save: async () => {
      const answer = await fetch(`${accounts}:batchGet?maxResults=-1`, { headers })
      if (!answer.ok) throw new Error(`the sign-in emulator answered ${answer.status}`)
      await mkdir(dirname(file), { recursive: true })
      const content = Buffer.from(await answer.arrayBuffer())
      await writeFile(`${file}.new`, content, { mode: 0o600, flush: true })
      await rename(`${file}.new`, file)
    },
    restore: async () => {
      if (!existsSync(file)) return
      const text = await readFile(file, 'utf8')
      const fault = await upload(text)
      if (!fault) return
      const kept = `${file}.broken-${Date.now()}`
      await copyFile(file, kept)
      console.error(`Not all accounts could be read: ${fault}\nTheir file is kept: ${kept}`)
    },
  }
}
