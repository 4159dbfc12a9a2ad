// Unit tests run the browser's twins of the platform layer, as the browser tests do.
const preset = require('jest-expo/web/jest-preset')

module.exports = {
  ...preset,
  testEnvironment: './scripts/jest-environment.js',
  testMatch: ['<rootDir>/{src,service,scripts,e2e}/**/*.test.{ts,tsx}'],
  moduleNameMapper: { ...preset.moduleNameMapper, '^@/(.*)$': '<rootDir>/src/$1' },
  restoreMocks: true,
  // A busy machine takes its time. Files that start a database or a service allow themselves more.
  testTimeout: 20_000,
}
