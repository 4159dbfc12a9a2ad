/** @jest-environment node */
import { setTimeout as sleep } from 'node:timers/promises'
import { createAutoSave } from './autoSave'

/** Changes the accounts during a save, and closes. Returns what was saved. The given number of saves fail. */
async function closeDuringSave(failures: number) {
  let accounts = 'first'
  let attempts = 0
  const saved: string[] = []
  const autoSave = createAutoSave({
    whenReady: async () => {},
    save: async () => {
      const content = accounts
      attempts += 1
      const hasFailed = attempts <= failures
      await sleep(700)
      if (hasFailed) throw new Error('The disk is full')
      saved.push(content)
    },
  })
  autoSave.schedule()
  while (attempts === 0) await sleep(10)
  accounts = 'newest'
  autoSave.schedule()
  await autoSave.close()
  return saved
}

it('saves the newest accounts before it closes, and tries again once if that fails', async () => {
  const reportError = jest.spyOn(console, 'error').mockImplementation()
  const results = await Promise.all([0, 1, 9].map(closeDuringSave))
  expect(results).toEqual([['first', 'newest'], ['newest'], []])
  expect(reportError).toHaveBeenCalledTimes(2)
})

it('saves a change within a second, even if the first export was slow', async () => {
  let saves = 0
  const autoSave = createAutoSave({
    whenReady: async () => {},
    save: async () => {
      saves += 1
      if (saves === 1) await sleep(200)
    },
  })
  autoSave.schedule()
  await sleep(750)
  expect(saves).toBe(1)
  autoSave.schedule()
  await sleep(1000)
  expect(saves).toBe(2)
  await autoSave.close()
})
