import { render } from '@testing-library/react'
import { Provider } from 'react-redux'
import { queryClient } from '@/client/queryClient'
import { store } from '@/state/store'
import { AppListeners } from './AppListeners'

function setVisibility(state: 'hidden' | 'visible') {
  jest.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
  document.dispatchEvent(new Event('visibilitychange'))
}

it('marks responses as outdated after a return, if the device clock was set back since they arrived', () => {
  const now = Date.now()
  queryClient.setQueryData(['recent'], {}, { updatedAt: now - 1000 })
  queryClient.setQueryData(['future'], {}, { updatedAt: now + 86_400_000 })
  render(
    <Provider store={store}>
      <AppListeners />
    </Provider>,
  )
  setVisibility('hidden')
  setVisibility('visible')
  const isOutdated = (name: string) => queryClient.getQueryState([name])?.isInvalidated
  expect([isOutdated('recent'), isOutdated('future')]).toEqual([false, true])
})
