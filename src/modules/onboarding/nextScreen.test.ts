import { getNextScreen } from './nextScreen'

const viewer = { surveyVariant: 'survey', hasSeenSurvey: false, isNotificationsScreenDue: false }

test.each([
  ['notifications before the survey', { isNotificationsScreenDue: true }, 'notifications'],
  ['the survey before the genres', {}, 'acquisition-survey'],
  ['the genres after a survey that was seen', { hasSeenSurvey: true }, 'genre-selection'],
  ['the genres for the control group of the survey', { surveyVariant: 'control' }, 'genre-selection'],
  ['the genres if the survey is disabled', { surveyVariant: 'disabled' }, 'genre-selection'],
])('opens %s', (_, changes, screen) => {
  expect(getNextScreen({ ...viewer, ...changes })).toBe(`/onboarding/${screen}`)
})
