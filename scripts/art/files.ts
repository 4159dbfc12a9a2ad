import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'

const root = join(__dirname, '../..')
export const mediaFolder = join(root, 'service/seed/media')
export const imagesFolder = join(root, 'src/assets/images')

/** Writes a file, and creates its folders. */
export const save = (path: string, content: string | Buffer) => {
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(path, content)
}

export const savePicture = (path: string, base64: string) => save(path, Buffer.from(base64, 'base64'))

/** Distributes jobs among workers, such as browsers. Each worker runs one job at a time. */
export const share = async <Job, Worker>(
  jobs: Job[],
  workers: Worker[],
  work: (job: Job, worker: Worker) => Promise<void>,
) => {
  const queue = [...jobs]
  await Promise.all(
    workers.map(async (worker) => {
      for (let job = queue.shift(); job !== undefined; job = queue.shift()) await work(job, worker)
    }),
  )
}
