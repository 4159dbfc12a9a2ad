import { act, render } from '@testing-library/react'
import { Linking } from 'react-native'
import type { HtmlPageProps } from './htmlPage.types'

let view: Record<string, (event: object) => unknown>
const mockMount = jest.fn()
jest.mock('react-native-webview', () => {
  const { useEffect } = jest.requireActual('react')
  return {
    WebView(props: typeof view) {
      view = props
      useEffect(() => mockMount(), [])
      return null
    },
  }
})

// By default, tests import the `.web` files. Only the full file name loads the version for phones.
const { HtmlPage } = jest.requireActual<{ HtmlPage: (props: HtmlPageProps) => React.JSX.Element }>(
  './htmlPage.tsx',
)

test('opens links outside of the view, and ignores messages of other pages', () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true)
  const onMessage = jest.fn()
  const onLeave = jest.fn()
  render(<HtmlPage html="" title="" script="" onLoad={jest.fn()} onLeave={onLeave} onMessage={onMessage} />)
  const mayLoad = (url: string, isTopFrame?: boolean) =>
    view.onShouldStartLoadWithRequest?.({ url, isTopFrame })
  expect([mayLoad('about:blank', true), mayLoad('https://clips.example/', false)]).toEqual([true, true])
  expect([mayLoad('https://a.example/', true), mayLoad('mailto:b@a.example')]).toEqual([false, false])
  expect(openURL.mock.calls).toEqual([['https://a.example/'], ['mailto:b@a.example']])

  for (const url of ['about:blank', 'https://a.example/']) {
    view.onLoadStart?.({ nativeEvent: { url } })
    view.onMessage?.({ nativeEvent: { url, data: `from ${url}` } })
  }
  expect(onLeave).toHaveBeenCalledTimes(1)
  expect(onMessage.mock.calls).toEqual([['from about:blank']])
})

test('reloads a page whose process was killed, and calls `onLeave` if that happens again', () => {
  const onLeave = jest.fn()
  render(<HtmlPage html="" title="" script="" onLoad={jest.fn()} onLeave={onLeave} onMessage={jest.fn()} />)
  mockMount.mockClear()
  act(() => void view.onContentProcessDidTerminate?.({}))
  expect([mockMount.mock.calls.length, onLeave.mock.calls.length]).toEqual([1, 0])
  act(() => void view.onRenderProcessGone?.({}))
  expect([mockMount.mock.calls.length, onLeave.mock.calls.length]).toEqual([2, 1])
})
