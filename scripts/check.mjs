// npm run check: the checks that take less than a minute or two.
import { quickSteps, runSteps } from './run.mjs'
import { installPackages } from './setup.mjs'

installPackages()
await runSteps(quickSteps)
