import { fireEvent, render, screen } from '@testing-library/react'
import { DataTree } from './DataTree'

it('opens records by a tap, and never shows a secret', () => {
  render(
    <DataTree
      data={{ user: { backupIdToken: 'secret-1', devMenuPassword: { text: 'secret-2' }, name: 'anna' } }}
    />,
  )
  expect(screen.queryByText(/anna/)).toBeNull()
  fireEvent.click(screen.getByRole('button', { name: 'user' }))
  expect(document.body.textContent).toContain('name: "anna"')
  expect(document.body.textContent).not.toContain('secret-')
  expect(screen.queryByRole('button', { name: 'devMenuPassword' })).toBeNull()
})
