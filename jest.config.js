// Unit tests use the browser version of each module (`name.web.ts`).
const preset = require('jest-expo/web/jest-preset')

module.exports = {
  ...preset,
  testEnvironment: './scripts/jest-environment.js',
  testMatch: ['<rootDir>/{src,service,scripts,e2e}/**/*.test.{ts,tsx}'],
  moduleNameMapper: { ...preset.moduleNameMapper, '^@/(.*)$': '<rootDir>/src/$1' },
  restoreMocks: true,
  // Generous, for busy machines. Tests that start a database or a service set a longer one.
  testTimeout: 20_000,
}
