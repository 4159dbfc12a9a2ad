import { quickSteps, runSteps } from './run.mjs'
import { installPackages } from './setup.mjs'

installPackages()
await runSteps(quickSteps)
