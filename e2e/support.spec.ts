import { expect, homeShelf, openHome, readUserId, test } from './helpers/app'

test('shows and copies the data that support needs when the phone is shaken', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openHome(page)
  await expect(homeShelf(page)).toBeVisible()
  const userId = await readUserId(page)
  const shake = () => page.evaluate(() => window.dispatchEvent(new CustomEvent('device-shake')))
  const dialog = page.getByRole('dialog', { name: 'Need to contact support?' })

  await shake()
  await shake()
  await expect(dialog).toContainText(`userId:${userId}`)
  await dialog.getByRole('button', { name: 'Dismiss' }).click()
  await expect(dialog).toBeHidden()

  await shake()
  await dialog.getByRole('button', { name: 'Copy Data' }).click()
  await expect(dialog).toBeHidden()
  const copied = JSON.parse(await page.evaluate(() => navigator.clipboard.readText()))
  expect(copied).toEqual({ userId, deviceId: expect.any(String), version: expect.any(String) })
})
