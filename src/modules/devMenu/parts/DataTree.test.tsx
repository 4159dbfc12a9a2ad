import { fireEvent, render, screen } from '@testing-library/react'
import { DataTree } from './DataTree'

it('expands objects after a tap, and masks secrets', () => {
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
