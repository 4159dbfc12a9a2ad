import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

const root = join(__dirname, '../../../..')
const listFiles = (folder: string) =>
  readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' }).map((file) =>
    join(root, folder, file),
  )
const readAll = (files: string[]) => files.map((file) => readFileSync(file, 'utf8')).join('\n')

const pages = readdirSync(join(root, 'src/app/(tabs)/more')).filter(
  (file) => !/^(_layout|index)\./.test(file),
)
const screens = readAll(listFiles('src/modules').filter((file) => /(?<!test)\.tsx$/.test(file)))
const tested = readAll([join(root, 'e2e/helpers/screens.ts')])

test.each(pages)('%s is opened by a row and tested in `e2e/helpers/screens.ts`', (file) => {
  const path = `'/more/${file.replace(/\.tsx$/, '')}'`
  expect([screens, tested].map((text) => text.includes(path))).toEqual([true, true])
})
