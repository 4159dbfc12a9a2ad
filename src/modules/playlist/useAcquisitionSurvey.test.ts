import { renderHook } from '@testing-library/react'
import { router } from 'expo-router'
import { createElement, type PropsWithChildren } from 'react'
import { Provider } from 'react-redux'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { store } from '@/state/store'
import { useAcquisitionSurvey } from './useAcquisitionSurvey'

jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: jest.fn() }))

const wrapper = ({ children }: PropsWithChildren) => createElement(Provider, { store, children })
const assign = (variantName: string) =>
  jest.mocked(useSafeABTest).mockReturnValue({ variantName } as ReturnType<typeof useSafeABTest>)

test.each([
  ['opens the survey once the series is known', 'survey', 1],
  ['ignores an experiment that starts while an episode plays', 'disabled', 0],
])('%s', (_, variantAtOpening, times) => {
  const replace = jest.spyOn(router, 'replace').mockImplementation()
  replace.mockClear()
  assign(variantAtOpening)
  const { rerender } = renderHook(({ seriesId }) => useAcquisitionSurvey(seriesId), {
    wrapper,
    initialProps: { seriesId: 0 },
  })
  expect(replace).not.toHaveBeenCalled()
  assign('survey')
  rerender({ seriesId: 7 })
  expect(replace).toHaveBeenCalledTimes(times)
})
