// npm run check: the quick checks, which are types, lint, import rules and unit tests.
import { quickSteps, runSteps } from './run.mjs'
import { installPackages } from './setup.mjs'

installPackages()
await runSteps(quickSteps)
