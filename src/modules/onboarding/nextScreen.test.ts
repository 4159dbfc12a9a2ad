import { getNextScreen } from './nextScreen'

const viewer = { surveyVariant: 'survey', hasSeenSurvey: false, isNotificationsScreenDue: false }

test.each([
  ['notifications come before the survey', { isNotificationsScreenDue: true }, 'notifications'],
  ['the survey comes before the genres', {}, 'acquisition-survey'],
  ['a survey that was seen is left out', { hasSeenSurvey: true }, 'genre-selection'],
  ['the control group gets no survey', { surveyVariant: 'control' }, 'genre-selection'],
  ['a test that is off asks nothing', { surveyVariant: 'disabled' }, 'genre-selection'],
])('%s', (_, facts, screen) => {
  expect(getNextScreen({ ...viewer, ...facts })).toBe(`/onboarding/${screen}`)
})
