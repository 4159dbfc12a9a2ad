import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

interface Mail {
  to: string
  subject: string
  text: string
}

/** Mails are written into a folder in place of being sent; without a folder they are kept in memory alone. */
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
    /** Deletes all mails to the addresses, those of earlier runs too. */
    deleteMailsTo: (addresses: string[]) => {
      const isTheirs = (to = '') => addresses.some((address) => address.toLowerCase() === to.toLowerCase())
      mails.splice(0, mails.length, ...mails.filter(({ to }) => !isTheirs(to)))
      for (const name of folder && existsSync(folder) ? readdirSync(folder) : []) {
        const file = join(folder ?? '', name)
        if (isTheirs(readFileSync(file, 'utf8').match(/^To: (.*)/)?.[1])) rmSync(file)
      }
    },
  }
}
export type Outbox = ReturnType<typeof createOutbox>
