import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

interface Mail {
  to: string
  subject: string
  text: string
}

/**
 * Writes e-mails to a folder instead of sending them. Tests use no folder, and read the e-mails from `mails`.
 */
export function createOutbox(folder?: string) {
  const mails: Mail[] = []
  return {
    mails,
    send: (mail: Mail) => {
      mails.push(mail)
      if (!folder) return
      mkdirSync(folder, { recursive: true })
      const name = `${new Date().toISOString().replaceAll(':', '-')}-${mails.length}.txt`
      writeFileSync(join(folder, name), `To: ${mail.to}\nSubject: ${mail.subject}\n\n${mail.text}\n`)
    },
    /** Deletes the e-mails from memory and from the folder, which also has those of earlier launches. */
    deleteMailsTo: (addresses: string[]) => {
      const isRecipient = (to = '') => addresses.some((address) => address.toLowerCase() === to.toLowerCase())
      mails.splice(0, mails.length, ...mails.filter(({ to }) => !isRecipient(to)))
      for (const name of folder && existsSync(folder) ? readdirSync(folder) : []) {
        const file = join(folder ?? '', name)
        if (isRecipient(readFileSync(file, 'utf8').match(/^To: (.*)/)?.[1])) rmSync(file)
      }
    },
  }
}
export type Outbox = ReturnType<typeof createOutbox>
