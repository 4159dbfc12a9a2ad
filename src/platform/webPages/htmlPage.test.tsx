import { act, render } from '@testing-library/react'
import { Linking } from 'react-native'
import type { HtmlPageProps } from './htmlPage.types'

let view: Record<string, (event: object) => unknown>
const mockCome = jest.fn()
jest.mock('react-native-webview', () => {
  const { useEffect } = jest.requireActual('react')
  return {
    WebView(props: typeof view) {
      view = props
      useEffect(() => mockCome(), [])
      return null
    },
  }
})

/** As phones have it. */
const { HtmlPage } = jest.requireActual<{ HtmlPage: (props: HtmlPageProps) => React.JSX.Element }>(
  './htmlPage.tsx',
)

test('a page keeps the view to itself: its links open outside, and no other page is listened to', () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true)
  const onMessage = jest.fn()
  const onLeave = jest.fn()
  render(<HtmlPage html="" title="" script="" onLoad={jest.fn()} onLeave={onLeave} onMessage={onMessage} />)
  const ask = (url: string, isTopFrame?: boolean) => view.onShouldStartLoadWithRequest?.({ url, isTopFrame })
  expect([ask('about:blank', true), ask('https://clips.example/', false)]).toEqual([true, true])
  expect([ask('https://a.example/', true), ask('mailto:b@a.example')]).toEqual([false, false])
  expect(openURL.mock.calls).toEqual([['https://a.example/'], ['mailto:b@a.example']])

  for (const url of ['about:blank', 'https://a.example/']) {
    view.onLoadStart?.({ nativeEvent: { url } })
    view.onMessage?.({ nativeEvent: { url, data: `from ${url}` } })
  }
  expect(onLeave).toHaveBeenCalledTimes(1)
  expect(onMessage.mock.calls).toEqual([['from about:blank']])
})

test('a page whose process the system ends comes anew; one that dies again may never say how it closes', () => {
  const onLeave = jest.fn()
  render(<HtmlPage html="" title="" script="" onLoad={jest.fn()} onLeave={onLeave} onMessage={jest.fn()} />)
  mockCome.mockClear()
  act(() => void view.onContentProcessDidTerminate?.({}))
  expect([mockCome.mock.calls.length, onLeave.mock.calls.length]).toEqual([1, 0])
  act(() => void view.onRenderProcessGone?.({}))
  expect([mockCome.mock.calls.length, onLeave.mock.calls.length]).toEqual([2, 1])
})
